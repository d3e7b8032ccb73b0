export interface CalendarRecurrenceRule {
  frequency: 'daily' | 'weekly' | 'monthly' | 'yearly';
  interval: number;
  endDate?: Date;
}

export interface CalendarAlarm {
  /** In minutes from the start, negative before it. */
  relativeOffset: number;
}

export interface CalendarEvent {
  title: string;
  startDate: Date;
  endDate: Date;
  location?: string;
  notes?: string;
  recurrenceRule?: CalendarRecurrenceRule;
  alarms?: CalendarAlarm[];
}

/** The events of a calendar file, as far as a phone's calendar takes them. What can't be read is left out. */
export function parseICSToCalendarEvents(text: string): CalendarEvent[] {
  const unfolded = text.replace(/\r?\n[ \t]/g, '');
  const [, ...events] = unfolded.split(/\r?\n?BEGIN:VEVENT\r?\n?/i);
  return events.flatMap((event) => readEvent(event.split(/\r?\n?END:VEVENT\r?\n?/i)[0]) ?? []);
}

function readEvent(text: string): CalendarEvent | undefined {
  const event: Partial<CalendarEvent> = {};
  const alarms: CalendarAlarm[] = [];
  /** Above 0 within an alarm, whose texts aren't those of the event. */
  let depth = 0;

  for (const line of text.split(/\r?\n/)) {
    const colon = line.indexOf(':');
    if (colon < 0) continue;
    const name = line.slice(0, colon).split(';')[0].trim();
    const value = line.slice(colon + 1).trim();
    if (/^BEGIN$/i.test(name)) depth++;
    else if (/^END$/i.test(name)) depth--;
    else if (name === 'TRIGGER') alarms.push(...readTrigger(value));
    else if (depth > 0) continue;
    else if (name === 'SUMMARY') event.title = unescapeICSText(value);
    else if (name === 'LOCATION') event.location = unescapeICSText(value);
    else if (name === 'DESCRIPTION') event.notes = unescapeICSText(value);
    else if (name === 'DTSTART') event.startDate = findDateTime(value) ?? event.startDate;
    else if (name === 'DTEND') event.endDate = findDateTime(value) ?? event.endDate;
    else if (name === 'RRULE') event.recurrenceRule = readRule(value);
  }

  const { title, startDate, endDate, location, notes, recurrenceRule } = event;
  if (!title || !startDate || !endDate) return undefined;
  return {
    title,
    startDate,
    endDate,
    ...(location && { location }),
    ...(notes && { notes }),
    ...(recurrenceRule && { recurrenceRule }),
    ...(alarms.length > 0 && { alarms }),
  };
}

const findDateTime = (value: string) => parseICSDateTime(/\d{8}T\d{6}Z?/i.exec(value)?.[0] ?? '');

/** "20250901T080000", or with a "Z" for a time in UTC. Zones have no say: classes follow the phone's clock. */
function parseICSDateTime(text: string): Date | undefined {
  const digits = text.replace(/\D/g, '');
  if (digits.length < 12) return undefined;
  const part = (from: number, to: number) => Number(digits.slice(from, to));
  const fields = [
    part(0, 4),
    part(4, 6) - 1,
    part(6, 8),
    part(8, 10),
    part(10, 12),
    digits.length >= 14 ? part(12, 14) : 0,
  ] as const;
  return /z\s*$/i.test(text) ? new Date(Date.UTC(...fields)) : new Date(...fields);
}

const isFrequency = (text: string): text is CalendarRecurrenceRule['frequency'] =>
  ['daily', 'weekly', 'monthly', 'yearly'].includes(text);

/** "FREQ=WEEKLY;INTERVAL=2;UNTIL=20260115T235959" */
function readRule(value: string): CalendarRecurrenceRule {
  const parts: Record<string, string | undefined> = Object.fromEntries(value.split(';').map((part) => part.split('=')));
  const frequency = (parts.FREQ || 'WEEKLY').toLowerCase();
  const endDate = parseICSDateTime(parts.UNTIL ?? '');
  return {
    frequency: isFrequency(frequency) ? frequency : 'weekly',
    interval: parseInt(parts.INTERVAL || '1', 10) || 1,
    ...(endDate && { endDate }),
  };
}

/** "-PT15M" */
function readTrigger(value: string): CalendarAlarm[] {
  const duration = /^(-)?P(?:(\d+)D)?(?:T(?:(\d+)H)?(?:(\d+)M)?(?:(\d+)S)?)?$/i.exec(value.split(';')[0]);
  if (!duration) return [];
  const [, isBefore, ...numbers] = duration;
  const [days, hours, minutes, seconds] = numbers.map((number) => Number(number ?? 0));
  const offset = days * 1440 + hours * 60 + minutes + Math.floor(seconds / 60);
  return [{ relativeOffset: isBefore ? 0 - offset : offset }];
}

const unescapeICSText = (text: string): string =>
  text.replaceAll('\\n', '\n').replaceAll('\\,', ',').replaceAll('\\;', ';').replaceAll('\\\\', '\\');
