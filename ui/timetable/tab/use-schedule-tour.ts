import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';
import { useTourGuideContext } from '@/ui/shell/tour-guide';
import { SCHEDULE_TOUR_TRIGGER } from '@/ui/shell/tours';
import { isSettled, useCurrentTable } from '@/utils/timetable/current-table';
import { useSchedule } from './state';

/**
 * Offers the guided tour with every visit, once there is something to point at. Who came for a menu, as from Home to import
 * a timetable, has that first.
 */
export function useScheduleTour() {
  const { triggerTour } = useTourGuideContext();
  const isFree = useSchedule(({ overlay }) => !overlay);
  const isReady = useCurrentTable(isSettled) && isFree;
  useFocusEffect(
    useCallback(() => {
      if (isReady) triggerTour(SCHEDULE_TOUR_TRIGGER);
    }, [isReady, triggerTour]),
  );
}
