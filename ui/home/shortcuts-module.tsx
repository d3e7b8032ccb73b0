import { router, type Href } from 'expo-router';
import { ScrollView, View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { ensureScheduleAccess } from '@/ui/timetable/tab/access';
import { useBusy } from '@/utils/shell/use-busy';
import { getCardStyle } from './card';

interface Shortcut {
  id: string;
  title: TextKey;
  icon: IconName;
  page: Href;
  /** Whether it may be opened; who may not is told the way. */
  isOpen?: () => Promise<boolean>;
}

const HOME_SHORTCUTS: readonly Shortcut[] = [
  { id: 'schedule', title: 'home.scheduleShortcut', icon: 'calendar-clear-outline', page: '/(tabs)/schedule' },
  {
    id: 'import',
    title: 'home.importShortcut',
    icon: 'cloud-upload-outline',
    page: '/schedule-import',
    isOpen: ensureScheduleAccess,
  },
  { id: 'explore', title: 'home.exploreShortcut', icon: 'compass-outline', page: '/(tabs)/explore' },
  { id: 'documents', title: 'home.materialsShortcut', icon: 'document-text-outline', page: '/documents' },
];

/** Four ways on. */
export function ShortcutsModule() {
  const { t } = useLanguage();
  const styles = useStyles();
  const [, whileOpening] = useBusy();
  const open = ({ page, isOpen }: Shortcut) =>
    whileOpening(async () => {
      if (!isOpen || (await isOpen())) router.navigate(page);
    });
  return (
    <View style={styles.card}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
        {HOME_SHORTCUTS.map((shortcut) => (
          <Pressable
            key={shortcut.id}
            label={t(shortcut.title)}
            onPress={() => void open(shortcut)}
            style={styles.shortcut}
          >
            <View style={styles.disc}>
              <Icon name={shortcut.icon} size={22} color="brand" />
            </View>
            <Text numberOfLines={1} style={styles.title}>
              {t(shortcut.title)}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  card: getCardStyle(theme, isDark),
  /** They share the width, and scroll only when their titles need more. */
  row: { flexGrow: 1, paddingHorizontal: 4, paddingVertical: 12 },
  shortcut: { flexGrow: 1, minWidth: 64, alignItems: 'center', gap: 6, paddingHorizontal: 4 },
  disc: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.brandSoft,
  },
  title: { fontSize: 14, lineHeight: 20 },
}));
