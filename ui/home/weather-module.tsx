import { useState } from 'react';
import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { makeStyles } from '@/ui/providers/styles';
import { useHome } from '@/utils/home/home';
import type { WeatherLocation } from '@/utils/home/weather';
import { isSettled, useCurrentTable } from '@/utils/timetable/current-table';
import { computeActualCurrentWeek, getSemesterWeekStatus, parseLocalDateString } from '@/utils/timetable/weeks';
import { HomeWeatherBar } from './weather-bar';
import { WeatherPlace } from './weather-place';

export interface PlaceSearch {
  text: string;
  places: readonly WeatherLocation[];
  message?: TextKey;
}

/** The weather, the week and the next day off; while Home is edited, also for which place. */
export function WeatherModule() {
  const styles = useStyles();
  const { startDate, weekStartsOn, maxWeek } = useCurrentTable((current) => current.table);
  /** Whoever has no table has no semester either; an answer that is awaited, or never came, says nothing about it. */
  const isTold = useCurrentTable(({ isKnown, problem }) => isKnown || problem === 'guest' || problem === 'noSchool');
  const isAwaited = !useCurrentTable(isSettled);
  const today = useCurrentTable((current) => current.today);
  const weatherLocation = useHome((home) => home.weatherLocation);
  const isEditing = useHome((home) => home.isEditing);
  /** Stays when the student is done and edits once more. */
  const [search, setSearch] = useState<PlaceSearch>({ text: '', places: [] });
  const calendar = [startDate, maxWeek || 20, weekStartsOn ?? undefined, parseLocalDateString(today)] as const;
  return (
    <View style={styles.module}>
      <HomeWeatherBar
        currentWeek={computeActualCurrentWeek(...calendar)}
        semesterStatus={isTold ? getSemesterWeekStatus(...calendar) : undefined}
        isAwaited={isAwaited}
        weatherLocation={weatherLocation}
      />
      {isEditing && <WeatherPlace place={weatherLocation} search={search} onSearch={setSearch} />}
    </View>
  );
}

const useStyles = makeStyles(() => ({ module: { gap: 8 } }));
