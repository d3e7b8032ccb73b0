import { addEvent, askForCalendars, getCalendars } from '@/modules/device-calendar';
import { dismissAndroidAlert, subscribeAndroidAlertQueue } from '@/utils/dialogs';
import { shareFile } from '@/utils/files/share-file';
import { addToCalendar, calendarFileName } from './calendar-export';

// The phone: its calendars, and the apps that take a file.
jest.mock('@/modules/device-calendar', () => ({ askForCalendars: jest.fn(), getCalendars: jest.fn(), addEvent: jest.fn() }));
jest.mock('@/utils/files/share-file', () => ({ shareFile: jest.fn() }));

beforeAll(() => jest.spyOn(console, 'warn').mockImplementation());

const phone = { askForCalendars, getCalendars, addEvent, shareFile } as unknown as Record<string, jest.Mock>;

test.each([
  ['a/b:c<d>', 'a_b_c_d_.ics'],
  ['课'.repeat(100), `${'课'.repeat(83)}.ics`],
])('%s', (name, fileName) => expect(calendarFileName(name)).toBe(fileName));

const event = (title: string) =>
  `BEGIN:VEVENT\nSUMMARY:${title}\nDTSTART:20250901T080000\nDTEND:20250901T093500\nEND:VEVENT\n`;

test.each([
  ['all but one class', { text: event('a') + event('broken') + event('b') }, 'Added 2 events', false],
  ['a class without its end', { text: event('endless') }, '“endless” has no last date', false],
  ['no permission', { permitted: false }, 'access is off', true],
  ['no calendar', { calendars: [] }, 'can’t be added', true],
  ['a calendar that takes nothing', { text: event('broken') }, 'can’t be added', true],
  ['an unreadable file', { text: 'BEGIN:VCALENDAR' }, 'Save File', false],
])('%s: the student reads what came of it', async (_, given, said, isShared) => {
  const { text, permitted, calendars } = {
    text: event('a'),
    permitted: true,
    calendars: [{ id: 'holidays', allowsModifications: false }, { id: 'own', allowsModifications: true }],
    ...given,
  };
  phone.askForCalendars.mockResolvedValue(permitted);
  phone.getCalendars.mockResolvedValue(calendars);
  phone.addEvent.mockImplementation(async (id, { title }) => {
    if (id !== 'own' || title === 'broken') throw new Error('refused');
    return title !== 'endless';
  });
  phone.shareFile.mockReset().mockResolvedValue(true);
  await addToCalendar({ text, uri: 'file:///classes.ics' });

  let message: string | undefined;
  subscribeAndroidAlertQueue(([dialog]) => {
    message ??= dialog?.message;
    if (dialog) dismissAndroidAlert(dialog.id);
  })();
  expect(message).toContain(said);
  expect(phone.shareFile.mock.calls.length > 0).toBe(isShared);
});
