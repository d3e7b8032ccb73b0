import { flushSync } from 'react-dom';
import type { ViewProps } from 'react-native';
import { addDays, toDateText } from '@/utils/timetable/weeks';

const STEPS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 };

/** The arrow keys go from day to day, up and down from week to week. */
export const getDayKeys = (day: Date, onPick: (date: Date) => void) =>
  ({
    onKeyDown(event: KeyboardEvent & { currentTarget: HTMLElement }) {
      const days = STEPS[event.key];
      if (!days || event.altKey || event.ctrlKey || event.metaKey) return;
      event.preventDefault();
      const next = addDays(day, days);
      const calendar = event.currentTarget;
      // The focus moves at once: the week that is left loses it, and the next press would go nowhere.
      flushSync(() => onPick(next));
      calendar.querySelector<HTMLElement>(`[data-day="${toDateText(next)}"]:not([inert] *)`)?.focus({ preventScroll: true });
    },
  }) as ViewProps;
