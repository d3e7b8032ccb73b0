import { render } from '@testing-library/react-native';
import { Dimensions, ScrollView } from 'react-native';
import { WeekStrip } from './week-strip';

test('in a term that grows, the strip stands on the week that is named above it', () => {
  const strip = (weeks: number, week: number) => (
    <WeekStrip weeks={weeks} week={week} onWeekChange={() => {}} renderWeek={() => null} color="" />
  );
  const { rerender, UNSAFE_getByType } = render(strip(16, 16));
  // The week of today was held within the term.
  rerender(strip(20, 18));
  expect(UNSAFE_getByType(ScrollView).props.contentOffset.x).toBe(17 * Dimensions.get('window').width);
});
