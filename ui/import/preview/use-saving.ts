import { router } from 'expo-router';
import { useRef, useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { Alert, confirm } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { recordPostImportScheduleSuccess } from '@/utils/import/advocacy';
import type { Preview } from '@/utils/import/preview';
import type { ImportSaveType } from '@/utils/import/preview-payload';
import { findMadeTable, nameOfImport, saveImport } from '@/utils/import/save-import';
import { coursesOf } from '@/utils/import/standard-import';
import { markTimetableChanged } from '@/utils/schedule-storage';
import { handleSchoolNotSelectedError } from '@/utils/timetable/school-guard';
import type { TableListItem } from '@/utils/timetable/table-list';

/** Saves the preview once, however often it is asked to, and then leads to this week's classes. */
export function useSaving(preview: Preview, saveType: ImportSaveType, tables: TableListItem[] | undefined) {
  const { t } = useLanguage();
  const [isSaving, setIsSaving] = useState(false);
  /** Set before the first wait: a second tap comes before the screen has changed. */
  const isBusy = useRef(false);
  /** The table that this preview has made; saving again fills it anew. */
  const madeId = useRef<string>(undefined);
  /** Names of new tables whose making failed, perhaps only on the way back. */
  const tried = useRef<string[]>([]);

  async function save() {
    if (isBusy.current) return;
    isBusy.current = true;
    if (await mayOverwrite()) {
      setIsSaving(true);
      await perform();
      setIsSaving(false);
    }
    isBusy.current = false;
  }

  async function mayOverwrite(): Promise<boolean> {
    const { target, fields, received } = preview;
    if (!target) return true;
    if (target.at !== 'loaded') {
      Alert.alert(t('schedule.import.overwriteTargetLoadFailed'), t('schedule.import.overwriteTargetRetryMessage'));
      return false;
    }
    return confirm({
      title: t('schedule.import.overwriteConfirmTitle'),
      message: t('schedule.import.overwriteConfirmMessage', {
        name: tables?.find(({ id }) => id === target.id)?.tableName ?? fields.tableName,
        count: coursesOf(received).length,
      }),
      confirmText: t('schedule.import.overwriteConfirmAction'),
      destructive: true,
    });
  }

  async function perform() {
    const isNew = !preview.target;
    try {
      if (isNew && !madeId.current && tried.current.length > 0 && tables) {
        madeId.current = await findMadeTable(tried.current, tables);
      }
      if (isNew) tried.current.push(nameOfImport(preview.fields));
      const { tableId, coursesCount } = await saveImport(preview, saveType, madeId.current);
      if (isNew) madeId.current = tableId;
      void recordPostImportScheduleSuccess();
      Alert.alert(
        t('schedule.import.importSuccess'),
        t('schedule.import.importSuccessMessage', { count: coursesCount }),
        [{ text: t('common.confirm'), onPress: showTimetable }],
      );
    } catch (error) {
      if (handleSchoolNotSelectedError(error)) return;
      Alert.alert(
        t('schedule.import.importFailed'),
        getRequestErrorMessage(error, t('schedule.import.networkError')),
      );
    }
  }

  return { isSaving, save };
}

async function showTimetable() {
  await markTimetableChanged().catch((error) => console.warn('The tabs may show the old timetable:', error));
  router.dismissTo('/(tabs)/schedule');
}
