import { useEffect, useReducer, useRef, useState } from 'react';
import { AppState, Linking, Platform, useWindowDimensions, View, type TextStyle } from 'react-native';
import { hasShortWords } from '@/i18n/writing';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useHome } from '@/utils/home/home';
import {
  getNextRestDay,
  getWeatherByCoordinates,
  getWeatherByIp,
  getWeatherKind,
  type RestDayInfo,
  type WeatherLocation,
  type WeatherSnapshot,
} from '@/utils/home/weather';
import { afterPaint } from '@/utils/shell/after-paint';
import { useCurrentTable } from '@/utils/timetable/current-table';
import type { SemesterWeekStatus } from '@/utils/timetable/weeks';

interface HomeWeatherBarProps {
  currentWeek?: number;
  /** Unknown as long as the table is. */
  semesterStatus: SemesterWeekStatus | undefined;
  /** The table is on its way; until then its week keeps its place. */
  isAwaited: boolean;
  /** Nothing for the place where the phone is. */
  weatherLocation?: WeatherLocation;
}

/** The phone's own weather app; a browser has none. */
const openSystemWeather = () => void Linking.openURL('weather://').catch(() => {});

export function HomeWeatherBar({ currentWeek = 1, semesterStatus, isAwaited, weatherLocation }: HomeWeatherBarProps) {
  const { t, currentLanguage } = useLanguage();
  const { fontScale } = useWindowDimensions();
  const styles = useStyles();
  const { answer: weather, isAwaited: isWeatherAwaited } = useWeather(weatherLocation);
  const { answer: restDay, isAwaited: isRestDayAwaited } = useRestDay();
  const kind = weather && getWeatherKind(weather.weatherCode);
  const texts = weather && kind ? [`${weather.temp}°`, t(kind.text), weather.city].filter(Boolean) : [];

  const week =
    semesterStatus === 'not_started'
      ? t('home.semesterNotStarted')
      : semesterStatus === 'ended'
        ? t('home.semesterEnded')
        : t('home.weekNum', { week: currentWeek });
  // An answer on its way has its place already, so that nothing moves when it comes.
  const days = restDay?.rest === 0 ? t('home.holidayIsToday') : t('home.daysToRest', { days: restDay?.rest ?? 4 });

  // So much is kept free for the weather, "Cloudy · Chengdu", before it is known; a week that doesn't fit beside it goes below.
  const room = weather || isWeatherAwaited ? (hasShortWords(currentLanguage) ? 140 : 172) * fontScale : 0;
  const weatherStyle = [styles.weather, { flexBasis: room }];
  const left = weather && kind && (
    <>
      <Icon name={kind.icon} size={18} color="brand" />
      <Text style={styles.strong}>{weather.temp}°</Text>
      <Text style={styles.quiet}>{t(kind.text)}</Text>
      {!!weather.city && (
        <>
          <View style={[styles.dot, styles.besideCity]} />
          <Text numberOfLines={1} style={[styles.quiet, styles.city]}>
            {weather.city}
          </Text>
        </>
      )}
    </>
  );
  return (
    <View style={styles.bar}>
      {Platform.OS === 'web' ? (
        <View style={weatherStyle}>{left}</View>
      ) : (
        <Pressable
          label={texts.join(', ') || t('home.moduleMeta.weather.title')}
          hitSlop={6}
          onPress={openSystemWeather}
          style={weatherStyle}
        >
          {left}
        </Pressable>
      )}
      <View style={styles.cut}>
        <View style={styles.week}>
          {(semesterStatus || isAwaited) && <Fact text={week} isKnown={!!semesterStatus} style={styles.strong} />}
          {(restDay || isRestDayAwaited) && (
            <Fact text={days} isKnown={!!restDay} isApart={!!semesterStatus} style={styles.quiet} />
          )}
        </View>
      </View>
    </View>
  );
}

interface FactProps {
  text: string;
  /** Until then it only keeps its place. */
  isKnown: boolean;
  /** A dot parts it from the one before; at the start of a line the dot is cut off. */
  isApart?: boolean;
  style: TextStyle;
}

function Fact({ text, isKnown, isApart = false, style }: FactProps) {
  const styles = useStyles();
  return (
    <View style={[styles.fact, !isKnown && styles.late]} aria-hidden={!isKnown}>
      <View style={[styles.dot, !isApart && styles.late]} />
      <Text style={[styles.factText, style]}>{text}</Text>
    </View>
  );
}

/** What an outside service said, on which day; without an answer it had none. */
interface Said<Answer> {
  answer?: Answer;
  today: string;
}

/** Without an answer what was said earlier today stays, what was said yesterday doesn't. */
const hear =
  <Answer,>(answer: Answer | undefined, today: string) =>
  (said?: Said<Answer>): Said<Answer> =>
    !answer && said?.today === today ? said : { answer, today };

/** The page is seen before anybody is asked; answers with what makes the answer unwanted. */
function askAfterPaint<Answer>(ask: () => Promise<Answer>, tell: (answer: Answer) => void): () => void {
  let isWanted = true;
  const stop = afterPaint(() => void ask().then((answer) => isWanted && tell(answer)));
  return () => {
    isWanted = false;
    stop();
  };
}

/** The services have nothing newer any sooner. */
const WEATHER_LASTS = 15 * 60_000;

/** Asked anew for another place, on a new day, when the page is pulled down and when the student comes back to the app later. */
function useWeather(place: WeatherLocation | undefined) {
  const { currentLanguage } = useLanguage();
  const today = useCurrentTable((current) => current.today);
  const pulls = useHome((home) => home.pulls);
  const [returns, countReturn] = useReducer((count: number) => count + 1, 0);
  const [said, setSaid] = useState<Said<WeatherSnapshot>>();
  const answeredAt = useRef(0);
  useEffect(() => {
    const watch = AppState.addEventListener('change', (state) => {
      if (state === 'active' && Math.abs(Date.now() - answeredAt.current) > WEATHER_LASTS) countReturn();
    });
    return () => watch.remove();
  }, []);
  useEffect(() => {
    return askAfterPaint(
      () => (place ? getWeatherByCoordinates(place) : getWeatherByIp(currentLanguage)),
      (answer) => {
        if (answer) answeredAt.current = Date.now();
        setSaid(hear(answer, today));
      },
    );
  }, [place, currentLanguage, today, pulls, returns]);
  return { answer: said?.answer, isAwaited: !said };
}

function useRestDay() {
  const today = useCurrentTable((current) => current.today);
  const pulls = useHome((home) => home.pulls);
  const [said, setSaid] = useState<Said<RestDayInfo>>();
  useEffect(() => {
    return askAfterPaint(getNextRestDay, (answer) => setSaid(hear(answer, today)));
  }, [today, pulls]);
  // Another day counts differently.
  const isOfToday = said?.today === today;
  return { answer: isOfToday ? said.answer : undefined, isAwaited: !isOfToday };
}

const useStyles = makeStyles((theme) => ({
  /** What doesn't fit beside the weather goes below it. */
  bar: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', minHeight: 32, paddingVertical: 6, columnGap: 8 },
  weather: { flexGrow: 1, maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 20 },
  cut: { maxWidth: '100%', overflow: 'hidden' },
  /** So wide is a dot with its margins. */
  week: { flexDirection: 'row', flexWrap: 'wrap', marginLeft: -16 },
  fact: { flexDirection: 'row', alignItems: 'center', maxWidth: '100%' },
  factText: { flexShrink: 1 },
  strong: { fontSize: 14, lineHeight: 20, fontWeight: '600' },
  quiet: { fontSize: 14, lineHeight: 20, color: theme.textSecondary, fontVariant: ['tabular-nums'] },
  city: { maxWidth: 100, flexShrink: 1 },
  dot: { width: 4, height: 4, borderRadius: 2, marginHorizontal: 6, backgroundColor: theme.textHint, opacity: 0.7 },
  besideCity: { marginHorizontal: 0 },
  late: { opacity: 0 },
}));
