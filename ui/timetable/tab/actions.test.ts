import { scheduleApi } from '@/api/schedule';
import { startServer, type LocalServer } from '@/server/start';
import { dismissAndroidAlert, subscribeAndroidAlertQueue, type QueuedDialog } from '@/utils/dialogs';
import { chooseWeeks, toLoadedCourse } from '@/utils/editing/course-form';
import { createCourseWriter } from '@/utils/editing/course-writer';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/request';
import { stored } from '@/utils/storage/stored';
import { createCourseDraft, createDayDraft } from '@/utils/timetable/adjustments';
import type { DisplayCourse } from '@/utils/timetable/courses';
import { currentTable } from '@/utils/timetable/current-table';
import { loadScheduleFromLocal, loadScheduleFromServer } from '@/utils/timetable/current-table-loading';
import { normalizeUserSettings } from '@/utils/timetable/display-settings';
import { placeMoves } from '@/utils/timetable/moves';
import { isCourseVisibleOnDate } from '@/utils/timetable/visibility';
import { addDays, getTableStart, getWeekStartDate, toDateText } from '@/utils/timetable/weeks';
import { adjustCourse, deleteAdjustment, saveAdjustment } from './adjustments';
import {
  changeDisplayDraft,
  displayEdit,
  openDisplaySettings,
  leaveDisplaySettings,
  requestCloseDisplaySettings,
  saveDisplaySettings,
} from './display-draft';
import { handleCourseDrop } from './move-course';
import { applyQuickPalette } from './quick-palette';
import { getShownSettings, openOverlay, schedule } from './state';
import { createTable } from './tables';

let server: LocalServer;
let dialogs: QueuedDialog[] = [];

/** A Tuesday in the middle of the autumn term. */
const now = () => new Date(2026, 9, 20, 10);
const TODAY = '2026-10-20';

beforeAll(async () => {
  server = await startServer({ now });
  ENV.apiBaseUrl = server.url;
  subscribeAndroidAlertQueue((queue) => dialogs.push(...queue.filter((one) => !dialogs.includes(one))));
});
afterAll(() => server.close());

beforeEach(async () => {
  dialogs = [];
  server.faults.clear();
  await tokenManager.removeToken();
  await stored.privacyConsent.set('1');
  await tokenManager.setToken(server.signIn('lin@example.edu'));
  await loadScheduleFromServer();
});

/** What the student reads, and the button pressed. */
function answer(button?: string) {
  const dialog = dialogs.pop()!;
  dismissAndroidAlert(dialog.id);
  if (button) dialog.buttons.find(({ text }) => text === button)!.onPress!();
  return dialog.message;
}

const moved = () => currentTable.get().courses.filter(({ isAdjustment }) => isAdjustment);
const coursesOn = (date: string) => moved().filter(({ specificDate }) => specificDate === date);

/** Once the timetable shows this. */
const until = (isShown: () => boolean) =>
  new Promise<void>((done) => {
    const look = () => {
      if (!isShown()) return;
      stop();
      done();
    };
    const stop = currentTable.subscribe(look);
    look();
  });

test('a whole day moves, a second time as well, and one class goes back', async () => {
  const { courses, table } = currentTable.get();
  const draft = createDayDraft(courses, table, TODAY);
  expect(draft.items!.map(({ courseName }) => courseName)).toEqual(['大学英语', '线性代数', '羽毛球', '合唱排练']);
  const isLoaded = (date: string) => () => coursesOn(date).every((one) => one.adjustmentId);

  const first = saveAdjustment({ ...draft, targetDate: '2026-10-24' });
  await saveAdjustment({ ...draft, targetDate: '2026-10-25' });
  await first;
  expect(dialogs).toHaveLength(1);
  answer();
  // Before the table is loaded anew. Whoever asks for the classes of that week finds them, too.
  expect(coursesOn('2026-10-24')).toMatchObject(Array(4).fill({ startWeek: 9, endWeek: 9, type: 0 }));
  await until(isLoaded('2026-10-24'));

  const again = createDayDraft(currentTable.get().courses, table, '2026-10-24');
  await saveAdjustment({ ...again, targetDate: '2026-10-25' });
  await until(isLoaded('2026-10-25'));
  answer();
  expect(coursesOn('2026-10-24')).toHaveLength(0);

  const badminton = coursesOn('2026-10-25').find(({ courseName }) => courseName === '羽毛球')!.adjustmentId!;
  await deleteAdjustment(badminton);
  answer();
  // Another try, after an answer that got lost.
  await deleteAdjustment(badminton);
  expect(answer()).toBe('Adjustment deleted');
  expect(createDayDraft(currentTable.get().courses, table, TODAY).items).toMatchObject([{ courseName: '羽毛球' }]);

  // Back on their day as moved ones, they would stay there when their meetings get another day.
  const [english] = coursesOn('2026-10-25');
  await saveAdjustment({ ...createCourseDraft(english, '2026-10-25'), targetDate: TODAY });
  expect(answer()).toBe('Adjustment deleted');
  await saveAdjustment({ ...createDayDraft(currentTable.get().courses, table, '2026-10-25'), targetDate: TODAY });
  const fromSaturday = ['摄影基础', '程序设计基础'];
  expect(coursesOn(TODAY).map(({ courseName }) => courseName)).toEqual(fromSaturday);
  await loadScheduleFromServer();
  expect(coursesOn(TODAY).map(({ courseName }) => courseName)).toEqual(fromSaturday);
  expect(createDayDraft(currentTable.get().courses, table, TODAY).items).toEqual(expect.arrayContaining(draft.items!));
});

test('a whole day moves without the class that was deleted on another phone', async () => {
  const { courses, table } = currentTable.get();
  const draft = { ...createDayDraft(courses, table, '2026-11-04'), targetDate: '2026-11-07' };
  const [gone, ...others] = draft.items!.map(({ sourceScheduleId }) => sourceScheduleId);
  server.data.rules = server.data.rules.filter(({ _id }) => _id !== gone);
  await saveAdjustment(draft);
  expect(answer()).toBe('This content no longer exists');
  await until(() => !currentTable.get().courses.some(({ id }) => id === gone));
  expect(coursesOn('2026-11-07')).toEqual([]);

  await saveAdjustment(draft);
  expect(answer()).toBe('The day’s classes were moved');
  expect(coursesOn('2026-11-07').map(({ sourceScheduleId }) => sourceScheduleId)).toEqual(others);
});

test('a refused move leaves the form open and tells the server’s reason', async () => {
  const [course] = currentTable.get().courses;
  adjustCourse({ ...course, date: '2026-10-19' });
  const { overlay } = schedule.get();
  if (overlay?.name !== 'adjustment') throw new Error('no form');
  const body = { success: false, message: '教室已被占用' };
  server.faults.add({ path: '/api/schedule/adjustments', status: 200, body });
  await saveAdjustment(overlay.draft);
  expect(answer()).toBe('教室已被占用');
  expect(schedule.get().overlay).toBe(overlay);
});

test('a class is moved in its own timetable, also when another one is shown by then', async () => {
  const { tableId, courses } = currentTable.get();
  adjustCourse({ ...courses[0], date: '2026-10-19' });
  const { overlay } = schedule.get();
  if (overlay?.name !== 'adjustment') throw new Error('no form');
  const create = jest.spyOn(scheduleApi, 'createAdjustment');
  currentTable.set({ tableId: 'just imported' });
  await saveAdjustment({ ...overlay.draft, room: 'B12' });
  expect(create).toHaveBeenCalledWith(expect.objectContaining({ tableId, room: 'B12' }));
  create.mockRestore();
  expect(answer()).toBe('Adjustment saved');
});

test('a class can’t be moved out of a week in which it doesn’t meet', () => {
  schedule.set({ overlay: undefined });
  const even = currentTable.get().courses.find(({ type, day }) => type === 2 && day === 4)!;
  adjustCourse({ ...even, date: '2026-10-22' });
  expect(answer()).toContain('no date in the week');
  expect(schedule.get().overlay).toBeUndefined();
  adjustCourse({ ...even, date: '2026-10-29' });
  expect(schedule.get().overlay?.name).toBe('adjustment');
});

test('display settings are tried out, thrown away or kept', async () => {
  const shownHeight = () => getShownSettings().courseItemHeight;
  await openDisplaySettings();
  requestCloseDisplaySettings();
  expect(dialogs).toHaveLength(0);

  await openDisplaySettings();
  changeDisplayDraft({ ...schedule.get().draft!, courseItemHeight: 80 });
  expect(shownHeight()).toBe(80);
  const isLeft = leaveDisplaySettings();
  answer('Discard');
  expect(await isLeft).toBe(true);
  expect(shownHeight()).toBe(60);

  await openDisplaySettings();
  const changed = { courseItemHeight: 80, courseTextColor: '#b00020', showMorningStudy: true, morningStudyStartTime: '7:20' };
  changeDisplayDraft({ ...schedule.get().draft!, ...changed });
  await saveDisplaySettings();
  expect(answer()).toContain('morning study time');
  changeDisplayDraft({ ...schedule.get().draft!, morningStudyStartTime: '07:20' });
  displayEdit.set({ pending: { image: { uri: 'data:image/png;base64,AAAA', extension: 'png', mediaType: 'image' } } });
  await saveDisplaySettings();
  expect(answer()).toBe('Saved successfully');
  expect(schedule.get().draft).toBeUndefined();
  const { tableId } = currentTable.get();
  // The header has no colour of its own, and still stays as it was.
  const colors = { courseTextColor: '#b00020', headerTextColor: '#303133' };
  expect(server.data.configs[tableId!]).toMatchObject({ courseItemHeight: 80, note: expect.any(String), ...colors });
  expect(server.data.configs[tableId!].tableBackgroundImage).toContain('/storage/');
  expect(normalizeUserSettings(currentTable.get().settings).courseItemHeight).toBe(80);
});

test('a look that is being tried out when the session ends can be saved after signing in again', async () => {
  await openDisplaySettings();
  changeDisplayDraft({ courseItemHeight: 72 });
  server.data.sessions = {};
  await saveDisplaySettings();
  expect(answer('Confirm')).toContain('expired');

  await tokenManager.setToken(server.signIn('lin@example.edu'));
  await loadScheduleFromServer();
  await saveDisplaySettings();
  expect(answer()).toBe('Saved successfully');
  expect(server.data.configs[currentTable.get().tableId!].courseItemHeight).toBe(72);
});

test('a palette colours courses of one name alike, and says when one was refused', async () => {
  const palette = { key: 'two', label: 'Two', colors: ['#111111', '#222222'] };
  expect(await applyQuickPalette(palette)).toBe(true);
  const colors = new Map(currentTable.get().courses.map(({ courseName, color }) => [courseName, color]));
  // The names in the order of their sounds.
  const inOrder = ['程序设计基础', '创业讲座', '大学物理'].map((name) => colors.get(name));
  expect(inOrder).toEqual(['#111111', '#222222', '#111111']);

  const body = { success: false, message: '颜色无效' };
  server.faults.add({ path: '/api/schedule/courses/', method: 'PUT', times: 1, status: 400, body });
  expect(await applyQuickPalette({ ...palette, colors: ['#333333'] })).toBe(false);
  expect(answer()).toBe('颜色无效');
  expect(currentTable.get().courses.some(({ color }) => color === '#333333')).toBe(true);
});

describe('a dragged class', () => {
  let seeded: typeof server.data;
  beforeAll(() => (seeded = structuredClone(server.data)));
  beforeEach(async () => {
    const { rules, adjustments } = structuredClone(seeded);
    Object.assign(server.data, { rules, adjustments });
    await loadScheduleFromServer();
  });

  /** Calculus on Wednesdays, 3rd period, weeks 1 to 16; in week 9 it was moved to Thursday, 7th period. */
  const isCalculus = ({ courseName, day }: DisplayCourse) => courseName === '高等数学' && day !== 1;

  const shownIn = (week: number) =>
    placeMoves(currentTable.get().courses, schedule.get().moves, week).filter((course) => {
      const monday = getWeekStartDate(week, getTableStart(currentTable.get().table));
      return isCalculus(course) && isCourseVisibleOnDate(course, toDateText(addDays(monday, course.day - 1)), week);
    });

  /** Where a student sees it in the weeks 7 to 10. */
  const seen = () =>
    [7, 8, 9, 10].map((week) => shownIn(week).map(({ day, slot }) => `${DAYS[day]} ${slot + 1}`).join(' and ')).join(', ');
  const DAYS = ['', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'];

  type Drag = [week: number, to: string, scope: 'This Week Only' | 'Every Week'];
  function drag([week, to, scope]: Drag) {
    const [day, period] = to.split(' ');
    const sent = handleCourseDrop(shownIn(week)[0], week, { day: DAYS.indexOf(day), slotIndex: Number(period) - 1 });
    answer(scope);
    return sent;
  }

  const moves: [Drag[], result: string][] = [
    [[[8, 'Fri 1', 'This Week Only']], 'Wed 3, Fri 1, Thu 7, Wed 3'],
    [[[8, 'Fri 1', 'Every Week']], 'Fri 1, Fri 1, Thu 7, Fri 1'],
    [[[8, 'Fri 1', 'This Week Only'], [7, 'Tue 5', 'Every Week']], 'Tue 5, Fri 1, Thu 7, Tue 5'],
    [[[8, 'Fri 1', 'This Week Only'], [10, 'Sun 2', 'Every Week']], 'Sun 2, Fri 1, Thu 7, Sun 2'],
    [[[8, 'Fri 1', 'This Week Only'], [8, 'Sat 2', 'This Week Only'], [10, 'Fri 1', 'This Week Only']], 'Wed 3, Sat 2, Thu 7, Fri 1'],
    [[[8, 'Fri 1', 'This Week Only'], [8, 'Wed 3', 'This Week Only'], [10, 'Tue 3', 'Every Week']], 'Tue 3, Tue 3, Thu 7, Tue 3'],
    [[[8, 'Fri 1', 'This Week Only'], [8, 'Sat 2', 'Every Week']], 'Sat 2, Sat 2, Thu 7, Sat 2'],
    [[[8, 'Fri 1', 'Every Week'], [10, 'Tue 3', 'This Week Only']], 'Fri 1, Fri 1, Thu 7, Tue 3'],
  ];

  test.each(moves)('%j: in weeks 7 to 10 it is on %s, though the table can’t be loaded anew', async (drags, result) => {
    server.faults.add({ path: '/api/schedule/full', status: 503 });
    for (const one of drags) await drag(one);
    expect(seen()).toBe(result);
    server.faults.clear();
    await loadScheduleFromServer();
    expect(seen()).toBe(result);
  });

  test.each(moves)('%j in a row before the server has answered: %s', async (drags, result) => {
    server.faults.add({ path: '/api/schedule/schedules', delay: 30 });
    await Promise.all(drags.map(drag));
    expect(seen()).toBe(result);
  });

  test('goes on from where the server left it, when a move before was refused or its answer got lost', async () => {
    server.faults.add({ path: '/api/schedule/schedules', times: 1, status: 400, body: { success: false, message: '教室已被占用' } });
    await Promise.all([drag([8, 'Fri 1', 'This Week Only']), drag([8, 'Sat 2', 'This Week Only'])]);
    expect(answer()).toBe('教室已被占用');
    expect(seen()).toBe('Wed 3, Sat 2, Thu 7, Wed 3');

    server.faults.add({ path: '/api/schedule/schedules', times: 1, breakOffAfter: 0 });
    await drag([10, 'Sun 3', 'This Week Only']);
    expect(answer()).toContain('connection');
    expect(seen()).toBe('Wed 3, Sat 2, Thu 7, Sun 3');
  });

  test('comes back alone from another class of its course, onto which it was dropped by mistake', async () => {
    const [{ id }] = shownIn(8);
    await drag([8, 'Mon 1', 'Every Week']);
    const back = handleCourseDrop(currentTable.get().courses.find((one) => one.id === id)!, 8, { day: 3, slotIndex: 2 });
    answer('Every Week');
    await back;
    expect(seen()).toBe('Wed 3, Wed 3, Thu 7, Wed 3');
  });

  test('that was deleted on another phone says so, and is gone', async () => {
    const [{ id }] = shownIn(8);
    server.data.rules = server.data.rules.filter((rule) => rule._id !== id);
    await drag([8, 'Fri 1', 'This Week Only']);
    expect(answer()).toBe('This content no longer exists');
    expect(shownIn(8)).toEqual([]);
  });

  test('that still waits when its student signs out isn’t sent in anybody else’s name', async () => {
    server.faults.add({ path: '/api/schedule/schedules', delay: 30 });
    const sent = [drag([8, 'Fri 1', 'This Week Only']), drag([7, 'Tue 5', 'This Week Only'])];
    await tokenManager.removeToken();
    await tokenManager.setToken(server.signIn('claire@example.edu'));
    await Promise.all(sent);
    expect(dialogs).toEqual([]);
  });

  test('is moved on by the form before the server has answered, to a weekend that was hidden', async () => {
    currentTable.set({ settings: normalizeUserSettings({ showSat: false }) });
    await stored.tableSettings(currentTable.get().tableId!).update((settings) => ({ ...settings, showSat: false }));
    server.faults.add({ path: '/api/schedule/schedules', delay: 30 });
    const sent = drag([8, 'Fri 1', 'This Week Only']);
    adjustCourse({ ...shownIn(8)[0], date: '2026-10-16' });
    const { overlay } = schedule.get();
    if (overlay?.name !== 'adjustment') throw new Error('no form');
    await Promise.all([sent, saveAdjustment({ ...overlay.draft, targetDate: '2026-10-17' })]);
    answer();
    expect(seen()).toBe('Wed 3, Sat 1, Thu 7, Wed 3');
    await until(() => currentTable.get().settings.showSat === true);
  });

  test('doesn’t go along with the day that it has just left', async () => {
    server.faults.add({ path: '/api/schedule/schedules', delay: 30 });
    const sent = drag([8, 'Fri 1', 'This Week Only']);
    const { courses, table } = currentTable.get();
    const draft = createDayDraft(courses, table, '2026-10-14');
    await sent;
    await saveAdjustment({ ...draft, targetDate: '2026-10-18' });
    expect(answer()).toBe('The day’s classes were moved');
    expect(seen()).toBe('Wed 3, Fri 1, Thu 7, Wed 3');
  });

  test('stays away where it was moved from, when the course gets another weekday or a free week', async () => {
    const [{ id }] = shownIn(8);
    const tableId = currentTable.get().tableId!;
    const loaded = toLoadedCourse((await scheduleApi.getFullSchedule(tableId)).data, id)!;
    // What is seen until the table has been loaded anew.
    server.faults.add({ path: '/api/schedule/full', delay: 100 });
    const onFriday = loaded.form.timeSlots.map((slot) => (slot.key === id ? { ...slot, day: 5 } : slot));
    await createCourseWriter(tableId, loaded).save(tableId, { ...loaded.form, timeSlots: onFriday });
    expect(seen()).toBe('Fri 3, Fri 3, Thu 7, Fri 3');

    const form = { ...loaded.form, timeSlots: onFriday };
    const timeSlots = chooseWeeks(onFriday, id, [6, 7, 9, 10]);
    await createCourseWriter(tableId, { ...loaded, form }).save(tableId, { ...form, timeSlots });
    expect(seen()).toBe('Fri 3, , Thu 7, Fri 3');
  });

  test('takes back the class that was moved away before, wherever it stands by now', async () => {
    server.faults.add({ path: '/api/schedule/full', status: 503 });
    await drag([8, 'Fri 1', 'This Week Only']);
    await drag([10, 'Sun 2', 'Every Week']);
    await deleteAdjustment(shownIn(9)[0].adjustmentId!);
    answer();
    expect(seen()).toBe('Sun 2, Fri 1, Sun 2, Sun 2');
  });
});

test('a table that is created slowly closes nothing that was opened since', async () => {
  const { tableId } = currentTable.get();
  openOverlay({ name: 'tables' });
  server.faults.add({ path: '/api/schedule/tables', method: 'POST', delay: 100 });
  const creation = createTable();
  openOverlay({ name: 'editor', tableId: tableId! });
  await creation;
  expect(schedule.get().overlay?.name).toBe('editor');
  expect(currentTable.get().tableId).toBe(tableId);
});

test('a session that ends while a table is created is told once', async () => {
  server.faults.add({ path: '/api/schedule/tables', method: 'POST', status: 401, body: { success: false } });
  server.faults.add({ path: '/api/schedule/tables', method: 'GET', delay: 100 });
  const creation = createTable();
  while (!dialogs.length) await new Promise((wait) => setTimeout(wait, 5));
  expect(answer('Confirm')).toContain('expired');
  await creation;
  expect(dialogs).toEqual([]);
});

test('known, empty, failed and signed out are told apart', async () => {
  const told = () => {
    const { isKnown, problem, courses } = currentTable.get();
    return [isKnown, problem, courses.length > 0];
  };
  expect(told()).toEqual([true, undefined, true]);
  await tokenManager.removeToken();
  expect(told()).toEqual([false, 'guest', false]);
  await loadScheduleFromServer();
  expect(told()).toEqual([false, 'guest', false]);

  await tokenManager.setToken(server.signIn('lin@example.edu'));
  await loadScheduleFromLocal();
  expect(told()).toEqual([false, undefined, false]);
  server.faults.add({ path: '/api/schedule', status: 503 });
  await loadScheduleFromServer();
  expect(told()).toEqual([false, 'unreachable', false]);
  // Saved over settings that nobody has read, the usual ones would wipe them.
  await openDisplaySettings();
  expect(answer()).toContain('load');
  expect(schedule.get().draft).toBeUndefined();

  server.faults.clear();
  await tokenManager.setToken(server.signIn('emil@example.edu'));
  await loadScheduleFromServer();
  expect(told()).toEqual([true, undefined, false]);
});
