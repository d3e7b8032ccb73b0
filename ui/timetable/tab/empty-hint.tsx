import { router } from 'expo-router';
import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { HintCard } from '@/ui/controls/hint-card';
import type { MascotMood } from '@/ui/controls/mascot';
import { CUSTOM_TAB_BAR_RESERVED_SPACE } from '@/ui/controls/tab-bar';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { isSettled, useCurrentTable, type CurrentTable } from '@/utils/timetable/current-table';
import { loadScheduleFromServer } from '@/utils/timetable/current-table-loading';
import { openOverlay } from './state';

interface Hint {
  picture: MascotMood;
  text: TextKey;
  action: TextKey;
  onPress: () => void;
}

const HINTS: Record<NonNullable<CurrentTable['problem']> | 'empty', Hint> = {
  guest: {
    picture: 'guest',
    text: 'profile.loginTip',
    action: 'profile.goLogin',
    onPress: () => router.push('/login'),
  },
  noSchool: {
    picture: 'nothing',
    text: 'schoolInfo.selectSchoolFirst',
    action: 'schoolInfo.goToSelectSchool',
    onPress: () => router.push('/school-info'),
  },
  unreachable: {
    picture: 'offline',
    text: 'schedule.loadFailed',
    action: 'common.retry',
    onPress: () => void loadScheduleFromServer({ silent: false }),
  },
  empty: {
    picture: 'empty',
    text: 'schedule.noSchedule',
    action: 'schedule.importSchedule',
    onPress: () => openOverlay({ name: 'import' }),
  },
};

function getHint(current: CurrentTable): keyof typeof HINTS | undefined {
  if (!isSettled(current) || current.courses.length > 0) return undefined;
  // A table that is known to be empty stays so without the server.
  return current.isKnown && current.problem === 'unreachable' ? 'empty' : (current.problem ?? 'empty');
}

/** In the middle of a timetable without courses: why, and the next step. */
export function EmptyHint() {
  const { t } = useLanguage();
  const styles = useStyles();
  const hint = useCurrentTable(getHint);
  if (!hint) return null;
  const { picture, text, action, onPress } = HINTS[hint];
  return (
    <View style={styles.place}>
      <View style={styles.card}>
        <HintCard picture={picture} text={t(text)} action={{ title: t(action), onPress }} />
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  /** The week beside it can still be swiped and tapped. */
  place: {
    position: 'absolute',
    inset: 0,
    paddingTop: 96,
    paddingBottom: CUSTOM_TAB_BAR_RESERVED_SPACE,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  card: {
    width: 272,
    borderRadius: 20,
    backgroundColor: theme.card,
    boxShadow: '0 8px 32px rgba(15, 23, 42, 0.14)',
  },
}));
