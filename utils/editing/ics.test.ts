import { parseICSToCalendarEvents } from './ics';

/** The one event with these lines beside its name and times. */
const read = (...lines: string[]) =>
  parseICSToCalendarEvents(
    ['BEGIN:VCALENDAR', 'BEGIN:VEVENT', 'SUMMARY:Maths', 'DTSTART:20250901T080000', 'DTEND:20250901T093500', ...lines, 'END:VEVENT'].join('\r\n'),
  )[0];

test('an alarm’s own texts stay out of the event', () => {
  expect(read('LOCATION:Room 1\\, left', 'DESCRIPTION:Ms Li\\nweeks 1-', ' 16', 'BEGIN:VALARM', 'TRIGGER:-PT15M', 'DESCRIPTION:Reminder', 'END:VALARM')).toEqual({
    title: 'Maths',
    startDate: new Date(2025, 8, 1, 8),
    endDate: new Date(2025, 8, 1, 9, 35),
    location: 'Room 1, left',
    notes: 'Ms Li\nweeks 1-16',
    alarms: [{ relativeOffset: -15 }],
  });
});

test.each([
  ['DTSTART;TZID=Asia/Shanghai:20250901T070000', new Date(2025, 8, 1, 7)],
  ['DTSTART:20250901T000000Z', new Date(Date.UTC(2025, 8, 1))],
  ['DTSTART:20250230T080000', new Date(2025, 2, 2, 8)],
  ['DTSTART;VALUE=DATE:20250902', new Date(2025, 8, 1, 8)],
])('%s', (line, start) => expect(read(line).startDate).toEqual(start));

test.each([
  ['FREQ=WEEKLY;INTERVAL=2;UNTIL=2026-01-15T23:59:59Z', { frequency: 'weekly', interval: 2, endDate: new Date(Date.UTC(2026, 0, 15, 23, 59, 59)) }],
  ['FREQ=DAILY;UNTIL=20260115', { frequency: 'daily', interval: 1 }],
  ['FREQ=HOURLY;COUNT=10', { frequency: 'weekly', interval: 1 }],
])('%s', (rule, expected) => expect(read(`RRULE:${rule}`).recurrenceRule).toEqual(expected));

test.each([
  ['TRIGGER;RELATED=START:-P1DT2H', [{ relativeOffset: -1560 }]],
  ['TRIGGER:PT90S', [{ relativeOffset: 1 }]],
  ['TRIGGER:-PT0S', [{ relativeOffset: 0 }]],
  ['TRIGGER:-P1W', undefined],
  ['TRIGGER;VALUE=DATE-TIME:20250901T070000Z', undefined],
])('%s', (line, alarms) => expect(read(line).alarms).toEqual(alarms));

test('events without a name or a time are left out, also of a broken file', () => {
  expect(parseICSToCalendarEvents('<html>BEGIN:VCALENDAR')).toEqual([]);
  expect(read('SUMMARY:')).toBeUndefined();
  expect(parseICSToCalendarEvents('begin:vevent\nSUMMARY:Maths\nDTSTART;VALUE=DATE:20250901')).toEqual([]);
});
