import { useRef } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { useLanguage } from '@/ui/providers/language';
import { TourElement, useTourGuideContext } from '@/ui/shell/tour-guide';
import { WeekTitle } from '@/ui/timetable/week-title';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { ensureScheduleAccess } from './access';
import { addCourse } from './course-editor';
import { leaveDisplaySettings } from './display-draft';
import { HEADER_HEIGHT } from './header-card';
import { openOverlay, useSchedule, useShownWeek } from './state';
import { TableTitle } from './table-title';
import { useTableColors } from './use-table-colors';
import { titleSize } from './week-jump';

export function ScheduleHeader() {
  // A table that couldn't be loaded has no weeks to tell.
  const hasWeeks = useCurrentTable(({ isKnown, problem }) => isKnown || (!!problem && problem !== 'unreachable'));
  const week = useShownWeek();
  const colors = useTableColors();
  const isImporting = useSchedule((state) => state.isImporting);
  const { isActive: isTourShown } = useTourGuideContext();
  const settingsButton = useRef<View>(null);

  return (
    <View style={styles.bar}>
      {hasWeeks && (
        <TourElement elementId="schedule_week">
          <WeekTitle week={week} colors={colors} size={titleSize} onPress={() => openOverlay({ name: 'weeks' })} />
        </TourElement>
      )}
      <TableTitle />
      {/* In a page made twice as large they don't fit beside each other. */}
      <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.actions}>
        <Action
          ref={settingsButton}
          name="schedule_settings"
          icon="settings-outline"
          text="schedule.settingsTitle"
          onPress={() =>
            settingsButton.current?.measureInWindow((left) => openOverlay({ name: 'settings', left: Math.max(12, left) }))
          }
        />
        <Action
          name="schedule_import"
          icon="download-outline"
          text="schedule.importSchedule"
          busy={isImporting}
          onPress={() => openOverlay({ name: 'import' })}
        />
        <Action
          name="schedule_share"
          icon="share-outline"
          text="schedule.shareCourse"
          onPress={() => !isTourShown && openOverlay({ name: 'share' })}
        />
        <Action name="schedule_add" icon="add" text="schedule.addCourse" onPress={() => addCourse()} />
        <Action
          name="schedule_more"
          icon="ellipsis-horizontal"
          text="schedule.switchTableList"
          onPress={async () => {
            if (await ensureScheduleAccess()) openOverlay({ name: 'tables' });
          }}
        />
      </ScrollView>
    </View>
  );
}

interface ActionProps {
  /** How the guided tour calls it. */
  name: string;
  icon: IconName;
  text: TextKey;
  busy?: boolean;
  onPress: () => void;
  ref?: React.Ref<View>;
}

/** What a button leads to comes after the display settings, if they are open. */
function Action({ name, icon, text, busy = false, onPress, ref }: ActionProps) {
  const { t } = useLanguage();
  const { header, headerShadow } = useTableColors();
  const press = async () => {
    if (await leaveDisplaySettings()) onPress();
  };
  return (
    <TourElement elementId={name}>
      <Pressable ref={ref} label={t(text)} disabled={busy} aria-busy={busy} style={styles.action} onPress={press}>
        {busy ? (
          <ActivityIndicator size="small" color={header.primary} />
        ) : (
          <Icon name={icon} size={22} color={header.primary} style={headerShadow} />
        )}
      </Pressable>
    </TourElement>
  );
}

const styles = StyleSheet.create({
  bar: { height: HEADER_HEIGHT, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 8 },
  actions: { flexGrow: 0, flexShrink: 1 },
  action: { width: 36, height: HEADER_HEIGHT, alignItems: 'center', justifyContent: 'center' },
});
