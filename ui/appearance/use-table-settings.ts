import { useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { Alert, confirm, toastInfo } from '@/utils/dialogs';
import {
  isValidClockTime,
  lookOf,
  uploadBackgrounds,
  withClockTimes,
  withSeenHeader,
  type PendingBackgrounds,
  type TableLook,
  type TableSettings,
} from '@/utils/appearance/table-settings';
import { lastSkin } from '@/utils/appearance/theme-config';
import { pickBackground } from '@/utils/editing/pick-background';
import type { TableDetails } from '@/utils/schedule-storage';
import { changesOf } from '@/utils/shell/changes-of';
import { isChanged, useLeaveQuestion } from '@/utils/shell/leave-question';
import { useLeftForm } from '@/utils/shell/left-forms';
import { fetchBackground } from '@/utils/timetable/background-media';
import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS } from '@/utils/timetable/display-settings';
import { withValues } from '@/utils/timetable/loading';
import { chooseFirstDay, pickStart, startDateFor, type DetailsForm } from '@/utils/timetable/table-details';
import { useSaving } from '../editing/use-saving';

/** What a page that was left while it saved takes along. */
interface LeftSettings {
  details: Partial<TableDetails>;
  picked?: DetailsForm['picked'];
  edited: Partial<TableLook>;
  isReset?: boolean;
  pending?: PendingBackgrounds;
}

/** A table's settings while they are edited. Nothing is kept before the student saves. */
export function useTableSettings({ tableId, details, look: loadedLook }: TableSettings) {
  const { t } = useLanguage();
  const left = useLeftForm<LeftSettings>();
  const [form, setForm] = useState<DetailsForm>({
    fields: { ...details, ...left.typed?.details },
    picked: left.typed?.picked,
  });
  /** Lies beneath what was changed here: the look that was loaded, reset, or brought by a skin. */
  const [base, setBase] = useState({ ...loadedLook, ...(left.typed?.isReset && DEFAULT_SCHEDULE_DISPLAY_SETTINGS) });
  const [edited, setEdited] = useState(left.typed?.edited ?? {});
  const [isReset, setReset] = useState(left.typed?.isReset ?? false);
  const look: TableLook = { ...base, ...edited };
  const [pending, setPending] = useState(left.typed?.pending ?? {});
  const [uploading, setUploading] = useState(false);
  const { saving, save } = useSaving('schedule.settings.saveSuccess', () =>
    left.reopen({ details: form.fields, picked: form.picked, edited, isReset, pending }),
  );
  const hasChanges = isReset || isChanged({ ...details, ...base }, { ...form.fields, ...look });
  useLeaveQuestion(hasChanges && !saving, saveAll);

  const changeDetails = (changes: Partial<TableDetails>) =>
    setForm((before) => ({ ...before, fields: { ...before.fields, ...changes } }));
  const changeLook = (changes: Partial<TableLook>) => setEdited((before) => ({ ...before, ...changes }));

  // Saving the form mustn't take off a skin that was put on from here.
  const skin = lastSkin.useValue((last) => last);
  const [shownSkin, setShownSkin] = useState(skin);
  if (skin !== shownSkin) {
    setShownSkin(skin);
    if (skin.tableId === tableId) setBase(lookOf({ ...base, ...skin.look }));
  }

  async function changeBackground(type: keyof PendingBackgrounds) {
    const media = await pickBackground(type);
    if (!media) return;
    setPending((before) => ({ ...before, [type]: media }));
    changeLook(type === 'image' ? { tableBackgroundImage: media.uri } : { tableBackgroundVideo: media.uri });
  }

  async function reset() {
    const isMeant = await confirm({
      title: t('schedule.settings.resetDisplaySettingsTitle'),
      message: t('schedule.settings.resetDisplaySettingsMessage'),
      confirmText: t('schedule.resetToDefault'),
      destructive: true,
    });
    if (!isMeant) return;
    setPending({});
    setReset(true);
    setBase((before) => ({ ...before, ...DEFAULT_SCHEDULE_DISPLAY_SETTINGS }));
    // The note isn't reset.
    setEdited(({ note }) => withValues({ note }));
  }

  function saveAll() {
    const { fields } = form;
    // One that never had a name can be set up without it.
    if (details.tableName && !fields.tableName.trim()) return toastInfo(t('schedule.settings.tableNamePlaceholder'));
    if (look.showMorningStudy && !(isValidClockTime(look.morningStudyStartTime) && isValidClockTime(look.morningStudyEndTime))) {
      return Alert.alert(t('common.warning'), t('schedule.settings.morningStudyTimeInvalid'));
    }
    void save(tableId, async () => {
      const settled = { ...withClockTimes(look), ...(await upload()) };
      fetchBackground(settled, tableId);
      // What wasn't changed here may be newer on the server than on this phone.
      const changed = { ...(isReset && DEFAULT_SCHEDULE_DISPLAY_SETTINGS), ...edited };
      const changedLook: Partial<TableLook> = Object.fromEntries(Object.entries(settled).filter(([key]) => key in changed));
      return { ...withSeenHeader(changedLook, settled), ...changesOf(details, fields) };
    });
  }

  /** Puts the picked backgrounds where others can read them. A second try needn't upload them again. */
  async function upload(): Promise<Partial<TableLook>> {
    if (!pending.image && !pending.video) return {};
    setUploading(true);
    const addresses = await uploadBackgrounds(pending).finally(() => setUploading(false));
    setPending({});
    changeLook(addresses);
    return addresses;
  }

  return {
    fields: form.fields,
    changeDetails,
    pickStart: (date: Date) => setForm((before) => pickStart(before, date)),
    chooseWeek: (week: number) =>
      !form.picked && changeDetails({ startDate: startDateFor(week, form.fields.weekStartsOn, new Date()) }),
    chooseFirstDay: (day: number) => setForm((before) => chooseFirstDay(before, day)),
    look,
    changeLook,
    changeBackground,
    reset,
    upload,
    saving,
    uploading,
    save: saveAll,
  };
}
