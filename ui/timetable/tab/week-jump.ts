import { makeMutable } from 'react-native-reanimated';
import { dipTitle } from '@/ui/timetable/week-title';
import { turnToWeek } from './state';

export const titleSize = makeMutable(1);

export function jumpToWeek(week: number) {
  turnToWeek(week);
  dipTitle(titleSize);
}
