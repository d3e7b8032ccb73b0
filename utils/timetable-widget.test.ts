import { clearTimetableWidgetData } from '@/modules/timetable-widgets';
import { keepTimetable, type Timetable } from './schedule-storage';
import { stored } from './storage/stored';
import { syncTimetableWidgetFromLocalCache, setTimetableWidgetTextScale, type WidgetPayload } from './timetable-widget';
import { loadBackgroundMedia } from './timetable/background-media';
import { getDefaultTimeNodes } from './timetable/periods';
import { toCourseEntries } from './timetable/rows';

jest.mock('expo-application', () => ({ applicationId: 'app.morvik' }));
// Downloads a picture from the network.
jest.mock('./timetable/background-media', () => ({ loadBackgroundMedia: jest.fn() }));

/** What reached the phone's home screen. */
const delivered: { tableId: string; tableName: string; data: WidgetPayload }[] = [];
const widgets = {
  setWidgetData: jest.fn((envelope: string) => void delivered.push(JSON.parse(envelope))),
  setCurrentTimetableWidgetTable: jest.fn(),
  clearTimetableWidgetData: jest.fn(),
};

const timetable: Timetable = {
  tableId: 't1',
  scheduleConfig: { tableName: 'Autumn', startDate: '2025-09-03', weekStartsOn: 1, showTeacher: true },
  courses: toCourseEntries(
    {
      courses: [{ _id: 'c1', courseName: 'Algebra', teacher: 'Ms Lin' }],
      schedules: [{ _id: 's1', courseId: 'c1', day: 1, startNode: 10, step: 3, room: 'B204' }],
    },
    {},
  ),
  timeNodes: getDefaultTimeNodes(),
};

beforeAll(async () => {
  Object.assign(globalThis, { ExpoDomWebView: {}, expo: { modules: { TimetableWidgetsModule: widgets } } });
  await keepTimetable(timetable);
});

test('the widgets get all they need to draw the table without the app, and only once', async () => {
  await stored.tableSettings('t1').set({ courseTextColor: '#111111' });
  expect(await syncTimetableWidgetFromLocalCache('t1')).toBe(true);
  expect(await syncTimetableWidgetFromLocalCache('t1')).toBe(true);
  expect(delivered).toHaveLength(1);
  const [{ tableId, tableName, data }] = delivered;
  expect({ tableId, tableName }).toEqual({ tableId: 't1', tableName: 'Autumn' });
  expect(data).toMatchObject({ semesterStartDate: '2025-09-01', maxWeek: 20, courseTextColor: '#111111' });
  expect(data.timeSlots.slice(9)).toEqual([
    { start: '16:45', end: '17:30' },
    { start: '', end: '' },
    { start: '', end: '' },
  ]);
  expect(data.items).toEqual([
    expect.objectContaining({ name: 'Algebra', room: 'B204 · Ms Lin', watchRoom: 'B204', start: '16:45', end: '17:30', slot: 9 }),
  ]);
});

test('a change that the widgets missed is handed over again', async () => {
  widgets.setWidgetData.mockImplementationOnce(() => {
    throw new Error('busy');
  });
  await stored.currentTableId.set('t1');
  expect(await setTimetableWidgetTextScale('week', 2)).toEqual({ small: 1, medium: 1, week: 1.35 });
  expect(delivered.at(-1)?.data.widgetTextScales?.week).toBe(1.35);
});

test('a table without a start date leaves the widgets alone', async () => {
  await keepTimetable({ ...timetable, tableId: 't2', scheduleConfig: {} });
  const calls = widgets.setWidgetData.mock.calls.length;
  expect(await syncTimetableWidgetFromLocalCache('t2')).toBe(false);
  expect(widgets.setWidgetData.mock.calls).toHaveLength(calls);
});

describe('the latest call wins', () => {
  const nameOf = (name: string) => ({ ...timetable, tableId: name, scheduleConfig: { ...timetable.scheduleConfig, tableName: name } });
  /** A table whose background picture takes its time. */
  let arrive = () => {};
  beforeEach(async () => {
    const picture = new Promise<string>((resolve) => (arrive = () => resolve('file:///sea.jpg')));
    jest.mocked(loadBackgroundMedia).mockReturnValueOnce(picture);
    const slow = nameOf('slow');
    slow.scheduleConfig = { ...slow.scheduleConfig, tableBackgroundType: 'image', tableBackgroundImage: 'https://cdn.example/sea' };
    await Promise.all([keepTimetable(slow), keepTimetable(nameOf('quick'))]);
  });

  test('a slow picture doesn’t bring back the table before', async () => {
    const slow = syncTimetableWidgetFromLocalCache('slow');
    await syncTimetableWidgetFromLocalCache('quick');
    arrive();
    await slow;
    expect(delivered.at(-1)?.tableId).toBe('quick');
  });

  test('nor the table of a student who has signed out', async () => {
    const before = delivered.length;
    const slow = syncTimetableWidgetFromLocalCache('slow');
    await clearTimetableWidgetData();
    arrive();
    await slow;
    expect(delivered).toHaveLength(before);
  });
});

test('half a delivery is none', async () => {
  await syncTimetableWidgetFromLocalCache('t1');
  await keepTimetable({ ...timetable, tableId: 't3' });
  widgets.setCurrentTimetableWidgetTable.mockImplementationOnce(() => {
    throw new Error('busy');
  });
  expect(await syncTimetableWidgetFromLocalCache('t3')).toBe(false);
  await syncTimetableWidgetFromLocalCache('t1');
  expect(delivered.at(-1)?.tableId).toBe('t1');
});
