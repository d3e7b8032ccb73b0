import { makeMutable, withSpring } from 'react-native-reanimated';
import { schedule } from './state';

/** The size of the week title; it dips when the week is jumped to instead of swiped to. */
export const titleSize = makeMutable(1);

export function jumpToWeek(week: number) {
  schedule.set({ week });
  titleSize.set(0.92);
  titleSize.set(withSpring(1, { mass: 1, stiffness: 300, damping: 12 }));
}
