import { useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { userApi } from '@/api/user';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { useLanguage } from '@/ui/providers/language';
import { ensureSignedIn } from '@/utils/account/access';
import { Alert, toastError, toastSuccess } from '@/utils/dialogs';
import { pickDocument, refusalOf, titleFromName, uploadDocument } from '@/utils/documents/upload';
import { cacheOpenFileInfoAsync, type OpenFileInfo } from '@/utils/files/open-files';
import { createOnce, type Once } from '@/utils/http/lost-answer';
import { afterPaint } from '@/utils/shell/after-paint';
import { goBack } from '@/utils/shell/go-back';
import { backToFormOr, isChanged, useLeaveQuestion } from '@/utils/shell/leave-question';
import { useLeftForm } from '@/utils/shell/left-forms';
import { createRuns } from '@/utils/shell/runs';
import { useAttempt } from '@/utils/shell/use-attempt';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';
import { whenInFront } from '@/utils/shell/when-in-front';
import { getReferencedId } from '@/utils/timetable/rows';

const EMPTY = { title: '', description: '', category: '' };

interface Draft {
  file?: OpenFileInfo;
  form: typeof EMPTY;
  /** Nothing until the student has chosen. */
  scope?: 'general' | 'school';
  once: Once;
}

/** A document on its way into the library. `handedOver` is a file that another app gave. */
export function useUpload(handedOver: string | undefined) {
  const { t } = useLanguage();
  const navigation = useNavigation();
  const profile = useLoad(() => userApi.getProfile(), [], { needsAccount: true });
  const schoolId = getReferencedId(profile.data?.school_id).trim();
  const schoolName = profile.data?.school_name?.trim() ?? '';

  const [runs] = useState(createRuns);
  const { typed, reopen } = useLeftForm<Draft>();
  const [file, setFile] = useState(typed?.file);
  const [form, setForm] = useState(typed?.form ?? EMPTY);
  const [scope, setScope] = useState(typed?.scope);
  const [choosing, whileChoosing] = useBusy();
  const [once] = useState(() => typed?.once ?? createOnce());
  const [submitting, attempt] = useAttempt(t('documentUpload.uploadFailed'), () =>
    reopen({ file, form, scope, once }),
  );
  useLeaveQuestion(!submitting && (!!file || isChanged(EMPTY, form)));
  const [step, setStep] = useState<TextKey>();
  const isGeneral = scope ? scope === 'general' : !profile.loading && !schoolId;

  function take(chosen: OpenFileInfo) {
    // One that another app gave may still be on its way.
    runs.stop();
    // A Mac takes "é" and "한" apart in the names of its files: nobody who types them would find the document.
    const name = chosen.name.normalize();
    setFile({ ...chosen, name });
    setForm((typed) => ({ ...typed, title: typed.title || titleFromName(name) }));
  }

  const refuse = (message: string) => {
    // What has been typed meanwhile is there for another file.
    if (isChanged(EMPTY, form)) return toastError(message);
    const leave = () => backToFormOr('/(tabs)');
    Alert.alert(t('common.error'), message, [{ text: t('common.confirm'), onPress: leave }], { onDismiss: leave });
  };

  const receive = useEffectEvent((info: OpenFileInfo) => {
    const refusal = info.ext ? refusalOf(info) : t('documentUpload.externalFileTypeUnknown');
    if (refusal) refuse(refusal);
    else take(info);
  });
  const fail = useEffectEvent((error: unknown) => {
    console.error('[DocumentUpload] 读取外部文件失败:', error);
    refuse(t('common.loadFailed'));
  });
  useEffect(() => {
    // A form that opens again has its file, by now perhaps another one.
    if (!handedOver || typed?.file) return;
    const run = runs.start();
    run.still(cacheOpenFileInfoAsync(handedOver, translate('common.importedDocument'))).then(receive, fail);
    return runs.stop;
  }, [runs, handedOver, typed]);

  const choose = () =>
    whileChoosing(async () => {
      const chosen = await pickDocument().catch((error) => void console.error('选择文件失败:', error));
      const refusal = chosen && refusalOf(chosen);
      if (refusal) toastError(refusal);
      else if (chosen) take(chosen);
    });

  async function chooseSchool() {
    if (schoolId) setScope('school');
    else if (profile.error) profile.reload();
    else if (!profile.loading && (await ensureSignedIn())) Alert.alert(t('common.info'), t('documentUpload.schoolRequired'));
  }

  const title = form.title.trim();
  const description = form.description.trim();
  const category = form.category.trim();

  const missing: [isMissing: boolean, text: TextKey][] = [
    [!file, 'documentUpload.selectFileFirst'],
    [!title, 'documentUpload.titleRequired'],
    [!description, 'documentUpload.descriptionRequired'],
    [!category, 'documentUpload.categoryRequired'],
    [!isGeneral && !schoolId, 'documentUpload.schoolRequired'],
  ];

  const submit = () =>
    attempt(async () => {
      if (!(await ensureSignedIn())) return;
      const [, complaint] = missing.find(([isMissing]) => isMissing) ?? [];
      if (complaint || !file) return toastError(t(complaint ?? 'documentUpload.selectFileFirst'));
      const show = (next: TextKey) => {
        setStep(next);
        // Reading a large file keeps a phone busy: the student sees first what it is about.
        return new Promise<void>((painted) => void afterPaint(painted));
      };
      const details = { title, description, category, is_general: isGeneral, school_id: isGeneral ? null : schoolId };
      await uploadDocument(file, details, once, show).finally(() => setStep(undefined));
      toastSuccess(t('documentUpload.submitSuccess'));
      // Below another page it waits for the way back: else it would stand there ready to be sent once more.
      await new Promise<void>((isBack) => whenInFront(navigation, isBack));
      goBack();
    });

  return {
    file,
    choosing,
    choose,
    form,
    change: (edit: Partial<typeof EMPTY>) => setForm((typed) => ({ ...typed, ...edit })),
    isGeneral,
    chooseGeneral: () => setScope('general'),
    chooseSchool,
    schoolId,
    schoolName,
    profile,
    isComplete: !!file && !!title && !!description && !!category,
    submitting,
    step,
    submit,
  };
}
