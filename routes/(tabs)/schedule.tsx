import { View } from 'react-native';
import { AndroidTabBlurTarget } from '@/ui/controls/tab-bar';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { ScheduleBackground } from '@/ui/timetable/tab/background';
import { EmptyHint } from '@/ui/timetable/tab/empty-hint';
import { ScheduleHeader } from '@/ui/timetable/tab/header';
import { ScheduleOverlays } from '@/ui/timetable/tab/overlays';
import { BackToThisWeek } from '@/ui/timetable/tab/this-week-button';
import { Timetable } from '@/ui/timetable/tab/timetable';
import { useAdvocacyPrompt } from '@/ui/timetable/tab/use-advocacy-prompt';
import { useScheduleTour } from '@/ui/timetable/tab/use-schedule-tour';
import { useSchoolChoice } from '@/ui/timetable/tab/use-school-choice';
import { useFreshTable } from '@/ui/timetable/table-upkeep';

export default function ScheduleScreen() {
  useFreshTable();
  useSchoolChoice();
  useScheduleTour();
  useAdvocacyPrompt();
  return (
    <AndroidTabBlurTarget currentRoute="schedule" overlayBehindTabBar={<ScheduleOverlays />}>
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
