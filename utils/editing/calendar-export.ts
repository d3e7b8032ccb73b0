import { scheduleApi, type IcsExportOptions } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { addEvent, askForCalendars, getCalendars } from '@/modules/device-calendar';
import { toastError, toastSuccess } from '@/utils/dialogs';
import { folderIn, writeText } from '@/utils/files/local-files';
import { shareFile } from '@/utils/files/share-file';
import { getRequestErrorMessage } from '@/utils/http/request';
import { untilAllIsSent } from '@/utils/timetable/unsent';
import { parseICSToCalendarEvents } from './ics';

/** A timetable as any calendar program reads it. */
export interface CalendarFile {
  text: string;
  uri: string;
}

const ENDING = '.ics';
/** File systems count bytes, and a Chinese letter has three. */
const LONGEST_NAME = 255 - ENDING.length;

export function calendarFileName(name: string): string {
  const encoder = new TextEncoder();
  let bytes = 0;
  const fits = (letter: string) => (bytes += encoder.encode(letter).length) <= LONGEST_NAME;
  return [...name.replace(/[/\\?%*:|"<>]/g, '_')].filter(fits).join('') + ENDING;
}

export async function createCalendarFile(tableId: string, options: IcsExportOptions, name: string): Promise<CalendarFile> {
  await untilAllIsSent();
  const text = await scheduleApi.exportICS(tableId, options);
  return { text, uri: await writeText(text, folderIn('document'), calendarFileName(name)) };
}

/** Hands the file to an app of the student's choice. Who closes the choice is left in peace. */
export async function shareCalendarFile({ uri }: CalendarFile): Promise<void> {
  const kind = { mimeType: 'text/calendar', UTI: 'public.calendar-event', title: translate('schedule.exportToICS') };
  const isShared = await shareFile(uri, kind).catch(() => true);
  if (!isShared) toastSuccess(translate('schedule.exportSuccess'));
}

/** Writes every class into a calendar of the phone. Where that can't be, the student still gets the file. */
export async function addToCalendar(file: CalendarFile): Promise<void> {
  const shareInstead = (reason: TextKey, error?: unknown) => {
    toastError([error && getRequestErrorMessage(error, ''), translate(reason)].filter(Boolean).join('\n'));
    return shareCalendarFile(file);
  };
  try {
    if (!(await askForCalendars())) return await shareInstead('schedule.exportCalendarPermissionDenied');
    const calendars = await getCalendars();
    const calendar =
      calendars.find(({ allowsModifications }) => allowsModifications) ??
      calendars.find(({ allowsModifications }) => allowsModifications === undefined) ??
      calendars.at(0);
    if (!calendar) return await shareInstead('schedule.exportCalendarUnavailable');

    const events = parseICSToCalendarEvents(file.text);
    if (events.length === 0) return toastError(translate('schedule.exportCalendarParseError'));
    let count = 0;
    const endless: string[] = [];
    for (const event of events) {
      await addEvent(calendar.id, event).then(
        (ends) => {
          count++;
          if (!ends) endless.push(translate('schedule.exportCalendarEndless', { name: event.title }));
        },
        (error) => console.warn('[export-calendar] createEvent failed for', event.title, error),
      );
    }
    if (count === 0) return await shareInstead('schedule.exportCalendarUnavailable');
    toastSuccess([translate('schedule.exportSavedToCalendarCount', { count }), ...endless].join('\n'));
  } catch (error) {
    await shareInstead('schedule.exportCalendarUnavailable', error);
  }
}
