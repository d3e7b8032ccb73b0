import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { Alert, confirm, toastInfo } from '@/utils/dialogs';
import {
  changesOf,
  isValidClockTime,
  loadTableSettings,
  uploadBackgrounds,
  withClockTimes,
  type PendingBackgrounds,
  type TableLook,
  type TableSettings,
} from '@/utils/appearance/table-settings';
import { pickBackground } from '@/utils/editing/pick-background';
import type { TableDetails } from '@/utils/schedule-storage';
import { checkAndUpdateBackgroundMedia } from '@/utils/timetable/background-media';
import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS } from '@/utils/timetable/display-settings';
import { withValues } from '@/utils/timetable/loading';
import { chooseFirstDay, startDateFor } from '@/utils/timetable/table-details';
import { toDateText } from '@/utils/timetable/weeks';
import { useSaving } from '../editing/use-saving';

/** A table's settings while they are edited. Nothing is kept before the student saves. */
export function useTableSettings({ tableId, details, look: loadedLook }: TableSettings) {
  const { t } = useLanguage();
  const [form, setForm] = useState({ fields: details, isStartPicked: false });
  const [look, setLook] = useState(loadedLook);
  const [pending, setPending] = useState<PendingBackgrounds>({});
  const [uploading, setUploading] = useState(false);
  const { saving, save } = useSaving('schedule.settings.saveSuccess');
  /** What was changed here, and is sent. The rest may be newer on the server than on this phone. */
  const touched = useRef(new Set<string>());

  const changeDetails = (changes: Partial<TableDetails>) =>
    setForm((before) => ({ ...before, fields: { ...before.fields, ...changes } }));
  const edited = useRef<Partial<TableLook>>({});
  function changeLook(changes: Partial<TableLook>) {
    edited.current = { ...edited.current, ...changes };
    setLook((before) => ({ ...before, ...changes }));
  }

  // A skin put on from here shows in the form, beneath what was edited; saving the form mustn't take it off again.
  const known = useRef(loadedLook);
  const isFocused = useIsFocused();
  const takeOver = useEffectEvent(async () => {
    const { look: now } = await loadTableSettings(tableId);
    const isChanged = Object.keys(changesOf(known.current, now)).length > 0;
    known.current = now;
    if (isChanged) setLook({ ...now, ...edited.current });
  });
  useEffect(() => {
    if (isFocused) takeOver().catch((error) => console.warn('A look changed elsewhere isn’t shown here:', error));
  }, [isFocused]);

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
    // The note isn't reset. A skin put on afterwards takes the place of all the rest.
    edited.current = withValues({ note: edited.current.note });
    setLook((before) => ({ ...before, ...DEFAULT_SCHEDULE_DISPLAY_SETTINGS }));
    Object.keys(DEFAULT_SCHEDULE_DISPLAY_SETTINGS).forEach((key) => touched.current.add(key));
  }

  function saveAll() {
    const { fields } = form;
    if (!fields.tableName.trim()) return toastInfo(t('schedule.settings.tableNamePlaceholder'));
    if (look.showMorningStudy && !(isValidClockTime(look.morningStudyStartTime) && isValidClockTime(look.morningStudyEndTime))) {
      return Alert.alert(t('common.warning'), t('schedule.settings.morningStudyTimeInvalid'));
    }
    void save(tableId, async () => {
      const settled = { ...withClockTimes(look), ...(await upload()) };
      const { tableBackgroundType: type, tableBackgroundImage, tableBackgroundVideo } = settled;
      const address = type === 'image' ? tableBackgroundImage : type === 'video' && tableBackgroundVideo;
      if (address && (type === 'image' || type === 'video')) void checkAndUpdateBackgroundMedia(address, tableId, type);
      const all = { ...settled, ...fields };
      Object.keys(changesOf({ ...known.current, ...details }, all)).forEach((key) => touched.current.add(key));
      return Object.fromEntries(Object.entries(all).filter(([key]) => touched.current.has(key)));
    });
  }

  /** Puts the picked backgrounds where others can read them. A second try needn't upload them again. */
  async function upload(): Promise<Partial<TableLook>> {
    if (!pending.image && !pending.video) return {};
    setUploading(true);
    try {
      const addresses = await uploadBackgrounds(pending);
      setPending({});
      changeLook(addresses);
      return addresses;
    } finally {
      setUploading(false);
    }
  }

  return {
    fields: form.fields,
    changeDetails,
    pickStart: (date: Date) =>
      setForm((before) => ({ fields: { ...before.fields, startDate: toDateText(date) }, isStartPicked: true })),
    chooseWeek: (week: number) =>
      !form.isStartPicked && changeDetails({ startDate: startDateFor(week, form.fields.weekStartsOn, new Date()) }),
    chooseFirstDay: (day: number) => setForm((before) => chooseFirstDay(before, day, new Date())),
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
