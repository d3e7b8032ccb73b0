import { router, useNavigation } from 'expo-router';
import { useEffect, useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { ensureScheduleAccess } from '@/ui/timetable/tab/access';
import { Alert } from '@/utils/dialogs';
import { getRequestErrorMessage } from '@/utils/http/request';
import { isSignedOut } from '@/utils/http/session';
import { beginProgress, type ParseProgress } from '@/utils/import/parse-progress';
import { setScheduleImportPreviewPayload } from '@/utils/import/preview-payload';
import {
  FileTooLarge,
  readTimetableFile,
  TIMETABLE_FILES,
  type ChosenFile,
  type TimetableFile,
} from '@/utils/import/timetable-file';
import { runAfterAndroidViewRemoval } from '@/utils/shell/idle';
import { createRuns } from '@/utils/shell/runs';
import { useBusy } from '@/utils/shell/use-busy';
import { whenInFront } from '@/utils/shell/when-in-front';

/** A file, from the student's choice to the preview. `handedOver` is one that another app gave. */
export function useFileImport(type: TimetableFile, handedOver: string | undefined) {
  const { t } = useLanguage();
  const navigation = useNavigation();
  const [file, setFile] = useState<ChosenFile>();
  /** Only while the student waits for the server. */
  const [progress, setProgress] = useState<ParseProgress>();
  const [choosing, whileChoosing] = useBusy();
  /** An abandoned request still runs to its end, and the next one waits for that. */
  const [busy, whileBusy] = useBusy();
  const [runs] = useState(createRuns);
  /** A file that is still being copied doesn't replace one that the student has chosen meanwhile. */
  const [choices] = useState(createRuns);

  useEffect(() => {
    if (handedOver) void choices.start().still(TIMETABLE_FILES[type].keep(handedOver)).then(setFile);
    return choices.stop;
  }, [choices, type, handedOver]);

  function cancel() {
    runs.stop();
    setProgress(undefined);
  }
  useEffect(
    () => () => {
      runs.stop();
      setProgress(undefined);
    },
    [runs],
  );

  const choose = () =>
    whileChoosing(async () => {
      try {
        const chosen = await TIMETABLE_FILES[type].choose();
        if (!chosen) return;
        choices.stop();
        setFile(chosen);
      } catch (error) {
        console.error('No file could be chosen:', error);
        // Old phones ask whether the camera's picture may be kept.
        const isRefused = (error as { code?: string }).code === 'ERR_USER_REJECTED_PERMISSIONS';
        Alert.alert(t('common.error'), t(isRefused ? 'schedule.settings.imagePermissionDenied' : 'common.loadFailed'));
      }
    });

  const start = (chosen: ChosenFile) =>
    whileBusy(async () => {
      if (!(await ensureScheduleAccess())) return;
      const run = runs.start();
      /** The card has to be gone before anything else can open. */
      const end = (next: () => void) => {
        if (!run.isCurrent()) return;
        cancel();
        runAfterAndroidViewRemoval(() => whenInFront(navigation, next));
      };

      setProgress(beginProgress());
      try {
        const payload = await readTimetableFile(type, chosen, run, setProgress);
        if (!payload) return cancel();
        end(() => {
          setScheduleImportPreviewPayload(payload);
          router.push('/schedule-import-preview');
        });
      } catch (error) {
        // A failed request can hold the file's content.
        console.error('A timetable could not be read from a file:', (error as Error).message);
        const title = t(error instanceof FileTooLarge ? 'common.error' : 'schedule.import.parseFailed');
        const reason = getRequestErrorMessage(error, t(`schedule.import.${type}ParseError`));
        end(() => {
          if (!isSignedOut(error)) Alert.alert(title, reason);
        });
      }
    });

  return { file, choosing, choose, busy, start, progress, cancel };
}
