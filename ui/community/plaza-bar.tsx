import { View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

/** Stays above the scrolling plaza and says where it is. */
export function PlazaBar({ campus }: { campus: string }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const paddingTop = useStableTopInset();
  return (
    <View style={[styles.bar, { paddingTop }]}>
      <View style={styles.row}>
        <Text role="heading" aria-label={t('community.title')} disableGlobalFont maxFontSizeMultiplier={1.3} style={styles.brand}>
          Zendra
        </Text>
        <View style={styles.divider} />
        <Text variant="label" numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.campus}>
          {campus}
        </Text>
        <Icon name="chevron-down" size={16} color="textSecondary" />
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  bar: { backgroundColor: isDark ? theme.background : theme.card, borderBottomWidth: 1, borderBottomColor: theme.separator },
  row: { minHeight: 52, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 10 },
  brand: { fontSize: 20, lineHeight: 26, fontWeight: '800' },
  divider: { width: 1, height: 16, backgroundColor: theme.border },
  campus: { flexShrink: 1, color: theme.textSecondary },
}));
