import { router } from 'expo-router';
import type { TextKey } from '@/i18n/texts';
import { HintCard } from '@/ui/controls/hint-card';
import type { MascotMood } from '@/ui/controls/mascot';
import { useLanguage } from '@/ui/providers/language';
import { signInAndReturn } from '@/utils/http/session';
import type { CurrentTable } from '@/utils/timetable/current-table';
import { openOverlay } from './tab/state';

export type TableHintName = NonNullable<CurrentTable['problem']> | 'empty';

interface Hint {
  picture: MascotMood;
  text: TextKey;
  action: TextKey;
  /** The next step; without one, the screen loads once more. */
  onPress?: () => void;
}

const HINTS: Record<TableHintName, Hint> = {
  guest: {
    picture: 'guest',
    text: 'profile.loginTip',
    action: 'profile.goLogin',
    onPress: signInAndReturn,
  },
  noSchool: {
    picture: 'nothing',
    text: 'schoolInfo.selectSchoolFirst',
    action: 'schoolInfo.goToSelectSchool',
    onPress: () => router.push('/school-info'),
  },
  unreachable: { picture: 'offline', text: 'schedule.loadFailed', action: 'common.retry' },
  empty: { picture: 'empty', text: 'schedule.noSchedule', action: 'schedule.importSchedule', onPress: openImport },
};

/** The ways to import a timetable hang in the Schedule tab. */
export function openImport() {
  router.navigate('/(tabs)/schedule');
  openOverlay({ name: 'import' });
}

/** Why a timetable without courses is so, and the next step. */
export function TableHint({ name, onRetry }: { name: TableHintName; onRetry: () => void }) {
  const { t } = useLanguage();
  const { picture, text, action, onPress = onRetry } = HINTS[name];
  return <HintCard picture={picture} text={t(text)} action={{ title: t(action), onPress }} />;
}
