import Ionicons from '@expo/vector-icons/Ionicons';
import { router } from 'expo-router';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { TextKey } from '@/i18n/texts';
import { Button, type IconName } from '@/ui/controls/button';
import { CUSTOM_TAB_BAR_RESERVED_SPACE } from '@/ui/controls/tab-bar';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { isSettled, useCurrentTable, type CurrentTable } from '@/utils/timetable/current-table';
import { loadScheduleFromServer } from '@/utils/timetable/current-table-loading';
import { openOverlay } from './state';

interface Hint {
  icon: IconName;
  text: TextKey;
  action: TextKey;
  onPress: () => void;
}

const HINTS: Record<NonNullable<CurrentTable['problem']> | 'empty', Hint> = {
  guest: {
    icon: 'person-circle-outline',
    text: 'profile.loginTip',
    action: 'profile.goLogin',
    onPress: () => router.push('/login'),
  },
  noSchool: {
    icon: 'school-outline',
    text: 'schoolInfo.selectSchoolFirst',
    action: 'schoolInfo.goToSelectSchool',
    onPress: () => router.push('/school-info'),
  },
  unreachable: {
    icon: 'cloud-offline-outline',
    text: 'schedule.loadFailed',
    action: 'common.retry',
    onPress: () => void loadScheduleFromServer({ silent: false }),
  },
  empty: {
    icon: 'calendar-outline',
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

/** Why a timetable shows no courses, and the next step. */
export function EmptyHint() {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const hint = useCurrentTable(getHint);
  if (!hint) return null;
  const { icon, text, action, onPress } = HINTS[hint];
  return (
    <View style={[styles.card, { bottom: insets.bottom + CUSTOM_TAB_BAR_RESERVED_SPACE + 12 }]}>
      <Ionicons name={icon} size={24} color={theme.brand} />
      <Text variant="label" style={styles.text}>
        {t(text)}
      </Text>
      <Button title={t(action)} size="small" onPress={onPress} />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: {
    position: 'absolute',
    left: 16,
    right: 16,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 12,
    padding: 12,
    paddingLeft: 16,
    borderRadius: 16,
    backgroundColor: theme.card,
    boxShadow: '0 4px 16px rgba(15, 23, 42, 0.12)',
  },
  /** Leaves the button a line of its own when both are long. */
  text: { flexGrow: 1, flexShrink: 1, flexBasis: 120 },
}));
