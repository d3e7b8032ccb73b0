import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { useTourGuideContext } from '@/ui/shell/tour-guide';
import { SCHEDULE_TOUR_TRIGGER } from '@/ui/shell/tours';
import { isSettled, useCurrentTable } from '@/utils/timetable/current-table';

/** Offers the guided tour with every visit, once there is something to point at. */
export function useScheduleTour() {
  const { triggerTour } = useTourGuideContext();
  const isReady = useCurrentTable(isSettled);
  useFocusEffect(
    useCallback(() => {
      if (isReady) triggerTour(SCHEDULE_TOUR_TRIGGER);
    }, [isReady, triggerTour]),
  );
}
