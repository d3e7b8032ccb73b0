import { getStringAsync } from 'expo-clipboard';
import { router, type Href } from 'expo-router';
import { translate } from '@/i18n/lookup';
import { confirm, toastError, toastInfo, toastSuccess } from '@/utils/dialogs';
import { serviceAddress } from '@/utils/http/config';
import { getRequestErrorMessage } from '@/utils/http/request';
import { isRefusal } from '@/utils/http/request-error';
import { recordPostImportScheduleSuccess } from '@/utils/import/advocacy';
import { addSharedTable } from '@/utils/import/share-code';
import { tellFailure } from '@/utils/shell/tell-failure';
import { currentTable } from '@/utils/timetable/current-table';
import { putFirstIfFree } from '@/utils/timetable/default-table';
import { handleSchoolNotSelectedError } from '@/utils/timetable/school-guard';
import { parseShareCodeFromText } from '@/utils/timetable/share-phrase';
import { ensureScheduleAccess } from './access';
import { HeaderMenu, type MenuEntry } from './header-card';
import type { OverlayProps } from './overlays';
import { schedule } from './state';
import { showNewTable } from './tables';

/** Only for a build that knows the other apps' service. */
const THIRD_PARTY: MenuEntry = {
  icon: 'phone-portrait-outline',
  text: 'schedule.importFromThirdParty',
  onPress: () => openImport('/schedule-import-third-party'),
};

const ENTRIES: readonly MenuEntry[] = [
  { icon: 'school-outline', text: 'schedule.importFromWeb', onPress: () => openImport('/schedule-import') },
  {
    icon: 'construct-outline',
    text: 'schedule.systemAdaptation',
    onPress: () => router.push('/help-feedback?type=adaptation'),
  },
  { icon: 'document-outline', text: 'schedule.importFromExcel', onPress: () => openFileImport('/schedule-import-excel') },
  { icon: 'image-outline', text: 'schedule.importFromImage', onPress: () => openFileImport('/schedule-import-image') },
  ...(serviceAddress('timetableShareUrl') ? [THIRD_PARTY] : []),
  { icon: 'clipboard-outline', text: 'schedule.importFromClipboard', onPress: importSharedTable },
];

export const ScheduleImportMenu = (props: OverlayProps<'import'>) => <HeaderMenu {...props} entries={ENTRIES} />;

async function openImport(path: Href) {
  if (await ensureScheduleAccess()) router.push(path);
}

/** The school's own system gives better timetables than a file. */
async function openFileImport(path: Href) {
  const goesOn = await confirm({
    title: translate('schedule.importExcelImageTipTitle'),
    message: translate('schedule.importExcelImageTipMessage'),
    confirmText: translate('schedule.importContinue'),
  });
  if (goesOn) await openImport(path);
}

/** Adds the table of a classmate whose share phrase was copied, and shows it. */
async function importSharedTable() {
  if (schedule.get().isImporting) return;
  const { tableId: before } = currentTable.get();
  schedule.set({ isImporting: true });
  try {
    if (!(await ensureScheduleAccess(false))) return;
    const code = parseShareCodeFromText(await getStringAsync().catch(() => ''));
    if (!code) return toastInfo(translate('schedule.importClipboardEmpty'));
    const tableId = await addSharedTable(code);
    if (!tableId) return toastError(translate('schedule.shareImportFailed'));
    void recordPostImportScheduleSuccess();
    void putFirstIfFree(tableId);
    toastSuccess(translate('schedule.shareImportSuccess'));
    await showNewTable(tableId, before);
  } catch (error) {
    if (handleSchoolNotSelectedError(error)) return;
    const isExpired = isRefusal(error) && /过期|expired/.test(getRequestErrorMessage(error, ''));
    if (isExpired) toastError(translate('schedule.shareImportExpired'));
    else tellFailure(error, translate('schedule.shareImportFailed'));
  } finally {
    schedule.set({ isImporting: false });
  }
}
