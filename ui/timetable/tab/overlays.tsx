import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useState, type ComponentType } from 'react';
import { useAccountNumber } from '@/utils/http/session';
import { ScheduleAdjustmentModal } from './adjustment-form';
import { PostImportAdvocacyOverlay } from './advocacy';
import { CourseDetail } from './course-detail';
import { CourseEditorSheet } from './course-editor-sheet';
import { ScheduleDisplaySettingsSheet } from './display-sheet';
import { ScheduleImportMenu } from './import-menu';
import { ScheduleQuickPaletteSheet } from './quick-palette-sheet';
import { ScheduleSettingsMenu } from './settings-menu';
import { ScheduleShareMenu } from './share-menu';
import { closeOverlay, schedule, useSchedule, type OverlayName, type Overlays } from './state';
import { ScheduleTableNoteModal } from './table-note';
import { ScheduleMoreSheet } from './table-sheet';
import { Waiting } from './waiting';
import { WeekPicker } from './week-picker';

export type OverlayProps<Name extends OverlayName> = Overlays[Name] & { visible: boolean; onClose: () => void };

/** A new menu, sheet or form is entered here and in `Overlays`; `openOverlay` then shows it. */
const OVERLAYS: { [Name in OverlayName]: ComponentType<OverlayProps<Name>> } = {
  weeks: WeekPicker,
  import: ScheduleImportMenu,
  tables: ScheduleMoreSheet,
  settings: ScheduleSettingsMenu,
  share: ScheduleShareMenu,
  course: CourseDetail,
  editor: CourseEditorSheet,
  adjustment: ScheduleAdjustmentModal,
  note: ScheduleTableNoteModal,
  palettes: ScheduleQuickPaletteSheet,
  advocacy: PostImportAdvocacyOverlay,
  waiting: Waiting,
};

export function ScheduleOverlays() {
  const account = useAccountNumber();
  // What one student had open isn't there for the next one.
  useEffect(
    () => () => schedule.set({ overlay: undefined, draft: undefined, preview: undefined, palette: undefined }),
    [account],
  );
  // Whoever was led to another page with the menu or a class open doesn't find it open again: above another table, perhaps.
  useFocusEffect(useCallback(() => () => (['import', 'course'] as const).forEach(closeOverlay), []));
  return (
    <>
      <ScheduleDisplaySettingsSheet />
      {(Object.keys(OVERLAYS) as OverlayName[]).map((name) => (
        <Hosted key={name} name={name} />
      ))}
    </>
  );
}

/** Begins anew with every opening, and stays while it leaves the screen. */
function Hosted<Name extends OverlayName>({ name }: { name: Name }) {
  const open = useSchedule(({ overlay }) => (overlay?.name === name ? overlay : undefined));
  const [last, setLast] = useState({ overlay: open, opening: 0 });
  if (open && open !== last.overlay) setLast({ overlay: open, opening: last.opening + 1 });
  if (!last.overlay) return null;
  const Component: ComponentType<OverlayProps<Name>> = OVERLAYS[name];
  const given = last.overlay as unknown as Overlays[Name];
  return <Component key={last.opening} {...given} visible={!!open} onClose={() => closeOverlay(name)} />;
}
