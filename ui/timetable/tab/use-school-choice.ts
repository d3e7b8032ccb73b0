import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { offerSchoolChoice } from '@/utils/timetable/school-guard';

/** The server keeps no timetable for a student without a school; this tab is where they learn of it. */
export function useSchoolChoice() {
  const isMissing = useCurrentTable(({ problem }) => problem === 'noSchool');
  const isFocused = useIsFocused();
  const offer = useEffectEvent(() => {
    if (isMissing && isFocused) void offerSchoolChoice();
  });
  useEffect(() => offer(), [isMissing]);
}
