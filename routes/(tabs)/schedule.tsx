import { View } from 'react-native';
import { AndroidTabBlurTarget } from '@/ui/controls/tab-bar';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { ScheduleBackground } from '@/ui/timetable/tab/background';
import { EmptyHint } from '@/ui/timetable/tab/empty-hint';
import { ScheduleHeader } from '@/ui/timetable/tab/header';
import { ScheduleOverlays } from '@/ui/timetable/tab/overlays';
import { schedule } from '@/ui/timetable/tab/state';
import { BackToThisWeek } from '@/ui/timetable/tab/this-week-button';
import { Timetable } from '@/ui/timetable/tab/timetable';
import { useAdvocacyPrompt } from '@/ui/timetable/tab/use-advocacy-prompt';
import { useScheduleLoading } from '@/ui/timetable/tab/use-schedule-loading';
import { useScheduleTour } from '@/ui/timetable/tab/use-schedule-tour';
import { useWidgetSync } from '@/ui/timetable/tab/use-widget-sync';
import { useClock } from '@/ui/timetable/use-clock';

export default function ScheduleScreen() {
  useScheduleLoading();
  useClock(schedule.set);
  useWidgetSync();
  useScheduleTour();
  useAdvocacyPrompt();
  return (
    <AndroidTabBlurTarget currentRoute="schedule" overlay={<ScheduleOverlays />}>
      <ScheduleBackground />
      <View style={{ flex: 1, paddingTop: useStableTopInset() }}>
        <ScheduleHeader />
        <Timetable />
        <BackToThisWeek />
        <EmptyHint />
      </View>
    </AndroidTabBlurTarget>
  );
}
