import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';
import { isRefusal } from '@/utils/http/request-error';
import { readTimetable } from '@/utils/schedule-storage';
import { tellFailure } from '@/utils/shell/tell-failure';
import { reportRefusal } from '@/utils/timetable/refused';
import { saveSettings } from '@/utils/timetable/unsent';
import { openOverlay } from './state';

/** What the note's form changes. */
export interface TableNote {
  note: string;
  showTableNote: boolean;
}

/** `typed` couldn't be saved, and is there for another try. */
export async function openTableNote(tableId: string, typed?: Partial<TableNote>) {
  const { note = '', showTableNote } = (await readTimetable(tableId))?.scheduleConfig ?? {};
  openOverlay({ name: 'note', tableId, kept: { note, showTableNote: showTableNote !== false }, typed });
}

/** The form is closed by now: the note shows at once, and a refusal opens it again. */
export async function saveTableNote(tableId: string, changes: Partial<TableNote>) {
  try {
    if (await saveSettings(tableId, changes)) return;
    Alert.alert(translate('common.warning'), translate('schedule.settings.tableNoteSyncFailed'));
  } catch (error) {
    if (isRefusal(error)) await reportRefusal(tableId, changes, error);
    else tellFailure(error, translate('schedule.settings.saveFailed'));
  }
}
