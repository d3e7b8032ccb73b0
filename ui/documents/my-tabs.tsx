import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLargeTexts } from '@/ui/controls/use-large-texts';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

export type MyTab = 'uploads' | 'points' | 'downloads';

const TABS: { id: MyTab; title: TextKey; icon: IconName; chosenIcon: IconName }[] = [
  { id: 'uploads', title: 'documents.myDocuments', icon: 'folder-open-outline', chosenIcon: 'folder-open' },
  { id: 'points', title: 'documents.contributionLogs', icon: 'sparkles-outline', chosenIcon: 'sparkles' },
  { id: 'downloads', title: 'documents.downloadedDocuments', icon: 'download-outline', chosenIcon: 'download' },
];

/** Each is as wide as its name needs, and they share the rest. With large texts the names take the signs' room. */
export function MyTabs({ tab, onChange }: { tab: MyTab; onChange: (tab: MyTab) => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const hasLargeTexts = useLargeTexts();
  return (
    <View role="tablist" style={styles.tabs}>
      {TABS.map(({ id, title, icon, chosenIcon }) => {
        const isChosen = id === tab;
        return (
          <Pressable
            key={id}
            label={t(title)}
            role="tab"
            selected={isChosen}
            onPress={() => onChange(id)}
            style={[styles.tab, id === 'uploads' && styles.wrapping]}
          >
            {!hasLargeTexts && (
              <Icon name={isChosen ? chosenIcon : icon} size={18} color={isChosen ? 'brandText' : 'textSecondary'} />
            )}
            <Text maxFontSizeMultiplier={1.3} style={[styles.text, isChosen && styles.chosenText]}>
              {t(title)}
            </Text>
            {isChosen && <View style={styles.line} />}
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  tabs: { flexDirection: 'row', paddingHorizontal: 8, borderBottomWidth: 1, borderBottomColor: theme.border },
  tab: { flexGrow: 1, minHeight: 48, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6, paddingHorizontal: 6 },
  /** The only name of two words gives way, or a single one would be torn apart. */
  wrapping: { flexShrink: 1 },
  text: { flexShrink: 1, fontSize: 15, lineHeight: 20, color: theme.textSecondary },
  chosenText: { fontWeight: '600', color: theme.brandText },
  line: { position: 'absolute', bottom: -1, left: 12, right: 12, height: 3, borderTopLeftRadius: 3, borderTopRightRadius: 3, backgroundColor: theme.brand },
}));
