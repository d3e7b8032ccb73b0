import { setStringAsync } from 'expo-clipboard';
import { scheduleApi } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { Alert, toastError, toastSuccess } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { shareText } from '@/utils/shell/share-text';
import { buildSharePhrase } from '@/utils/timetable/share-phrase';
import { ensureScheduleAccess } from './access';
import { closeOverlay, openOverlay, schedule } from './state';

/** Copies a phrase with which classmates import this table, and offers to send it. */
export async function shareCurrentTable() {
  if (!(await ensureScheduleAccess())) return;
  const { tableId } = schedule.get();
  if (!tableId) return toastError(translate('schedule.shareNoTable'));

  openOverlay({ name: 'waiting' });
  try {
    const { data } = await saved(scheduleApi.createShareCode(tableId));
    closeOverlay();
    if (!data?.shareCode) return toastError(translate('schedule.shareFailed'));
    await copyAndSend(buildSharePhrase(data.shareCode), 'schedule.shareCourse', 'schedule.shareCopyHint');
  } catch (error) {
    closeOverlay();
    toastError(getRequestErrorMessage(error, translate('schedule.shareFailed')));
  }
}

export const shareApp = () =>
  copyAndSend(translate('schedule.shareAppMessage'), 'schedule.shareAppTitle', 'common.copiedToClipboard');

/** Without an app to send it with, the student reads that the text is copied. */
async function copyAndSend(text: string, title: TextKey, copied: TextKey) {
  const isCopied = await setStringAsync(text).catch(() => false);
  if (await shareText(text, translate(title))) return;
  if (isCopied) toastSuccess(translate(copied));
  // The student can still copy it by hand.
  else Alert.alert(translate(title), text);
}
