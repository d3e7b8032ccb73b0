import { useNavigation } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { schedule } from '@/ui/timetable/tab/state';
import { Alert, confirm, toastSuccess } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { beginForAccount, isSignedOut } from '@/utils/http/session';
import { recordPostImportScheduleSuccess } from '@/utils/import/advocacy';
import { chooseCurrentWeek, pickStartDate, type Preview } from '@/utils/import/preview';
import { coursesOf } from '@/utils/import/standard-import';
import { markTimetableChanged } from '@/utils/schedule-storage';
import { backToFormOr } from '@/utils/shell/leave-question';
import { useBusy } from '@/utils/shell/use-busy';
import { whenInFront } from '@/utils/shell/when-in-front';
import { refreshScheduleAfterChange } from '@/utils/timetable/current-table-loading';
import { handleSchoolNotSelectedError } from '@/utils/timetable/school-guard';
import { nameAmong, type TableListItem } from '@/utils/timetable/table-list';

interface Saving {
  preview: Preview;
  change: (next: Preview) => void;
  /** Answers with the number of courses. */
  save: (settled: Preview) => Promise<number>;
  tables: readonly TableListItem[] | undefined;
  /** Without a start date the table would stay in week 1 for ever. */
  askWeek: () => Promise<number | Date | undefined>;
  /** Opens the preview again when it was left before the save failed. */
  reopen: (preview: Preview) => void;
}

/** Saves the preview once, however often it is asked to, and then leads to this week's classes. */
export function useSaving({ preview, change, save, tables, askWeek, reopen }: Saving) {
  const { t } = useLanguage();
  const navigation = useNavigation();
  const [, whileBusy] = useBusy();
  /** From the last question on: until then the preview can still be changed. */
  const [isSaving, setIsSaving] = useState(false);
  /** While a question is open, the school's period times may still arrive. */
  const latest = useRef(preview);
  useEffect(() => void (latest.current = preview), [preview]);
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => void (isOpen.current = false);
  }, []);

  const handleSave = () =>
    whileBusy(async () => {
      const settled = await settle();
      if (!settled) return;
      setIsSaving(true);
      await performSave(settled);
      setIsSaving(false);
    });

  /** What is to be saved; nothing when the student thinks better of it. */
  async function settle(): Promise<Preview | undefined> {
    const { target, fields, received } = preview;
    if (target && target.at !== 'loaded') {
      Alert.alert(t('schedule.import.overwriteTargetLoadFailed'), t('schedule.import.overwriteTargetRetryMessage'));
      return undefined;
    }
    let settled = preview;
    if (!fields.startDate) {
      const answer = await askWeek();
      if (!answer) return undefined;
      settled =
        typeof answer === 'number'
          ? chooseCurrentWeek(latest.current, answer, new Date())
          : pickStartDate(latest.current, answer);
      change(settled);
    }
    if (!target) return settled;
    const isAgreed = await confirm({
      title: t('schedule.import.overwriteConfirmTitle'),
      message: t('schedule.import.overwriteConfirmMessage', {
        name: nameAmong(tables ?? [], target.id) ?? fields.tableName,
        count: coursesOf(received).length,
      }),
      confirmText: t('schedule.import.overwriteConfirmAction'),
      destructive: true,
    });
    return isAgreed ? settled : undefined;
  }

  async function performSave(settled: Preview) {
    const ensureSameAccount = beginForAccount();
    try {
      const count = await save(settled);
      ensureSameAccount();
      void recordPostImportScheduleSuccess();
      const message = t('schedule.import.importSuccessMessage', { count });
      // The student may be looking at the timetable by now. What they have begun there belongs to the one that is shown.
      const { overlay, draft } = schedule.get();
      if (!navigation.isFocused()) void (overlay || draft ? tellTabs() : refreshScheduleAfterChange());
      if (!isOpen.current) return toastSuccess(message);
      // Also on the way back from another page, and closed in any way: another press of "Save" would make a second table.
      whenInFront(navigation, () =>
        Alert.alert(
          t('schedule.import.importSuccess'),
          message,
          [{ text: t('common.confirm'), onPress: showTimetable }],
          { onDismiss: showTimetable },
        ),
      );
    } catch (error) {
      // An overwritten table may have its new courses all the same.
      void tellTabs();
      if (!isOpen.current) reopen(settled);
      if (isSignedOut(error) || handleSchoolNotSelectedError(error)) return;
      Alert.alert(
        t('schedule.import.importFailed'),
        getRequestErrorMessage(error, t('schedule.import.networkError')),
      );
    }
  }

  return { isSaving, handleSave };
}

const tellTabs = () =>
  markTimetableChanged().catch((error) => console.warn('The tabs may show the old timetable:', error));

async function showTimetable() {
  await tellTabs();
  backToFormOr('/(tabs)/schedule');
}
