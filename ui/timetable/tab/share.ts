import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { toastError } from '@/utils/dialogs';
import { ENV, serviceAddress } from '@/utils/http/config';
import { saved } from '@/utils/http/saved';
import { copyAndSend, sendOrCopy } from '@/utils/shell/share-text';
import { tellFailure } from '@/utils/shell/tell-failure';
import { currentTable } from '@/utils/timetable/current-table';
import { findOrCreateCurrentTableId } from '@/utils/timetable/loading';
import { buildSharePhrase } from '@/utils/timetable/share-phrase';
import { ensureScheduleAccess } from './access';
import { closeOverlay, openOverlay, schedule } from './state';

/** Copies a phrase with which classmates import this table, and offers to send it. */
export async function shareCurrentTable() {
  if (!(await ensureScheduleAccess())) return;
  const waiting = { name: 'waiting' } as const;
  openOverlay(waiting);
  /** Whoever has left in the meantime hears nothing more of it. */
  const stopWaiting = () => {
    const isWaiting = schedule.get().overlay === waiting;
    if (isWaiting) closeOverlay('waiting');
    return isWaiting;
  };
  try {
    // After a load that failed, only the server can tell which table there is.
    const tableId = currentTable.get().tableId ?? (await findOrCreateCurrentTableId());
    const { data } = tableId ? await saved(scheduleApi.createShareCode(tableId)) : {};
    if (!stopWaiting()) return;
    if (!tableId) return toastError(translate('schedule.shareNoTable'));
    if (!data?.shareCode) return toastError(translate('schedule.shareFailed'));
    await copyAndSend(buildSharePhrase(data.shareCode), translate('schedule.shareCourse'), translate('schedule.shareCopyHint'));
  } catch (error) {
    if (stopWaiting()) tellFailure(error, translate('schedule.shareFailed'));
  }
}

export const shareApp = () => {
  const site = serviceAddress('websiteUrl').replace(/\/$/, '');
  const link = site ? `${site}/download` : ENV.apiBaseUrl;
  return sendOrCopy(translate('schedule.shareAppMessage', { link }), translate('schedule.shareAppTitle'));
};
