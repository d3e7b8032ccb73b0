import { View } from 'react-native';
import { getDocumentDownloadPrice, type DocumentRecord } from '@/api/documents';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';

/** What a download costs this student, in words and in its colour. */
export function usePrice(document: DocumentRecord) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const points = getDocumentDownloadPrice(document);
  return points > 0
    ? { isFree: false, text: t('documents.points', { points }), color: theme.brandText, ground: theme.brandSoft }
    : { isFree: true, text: t('documents.free'), color: theme.success, ground: theme.successSoft };
}

export function PriceTag({ document }: { document: DocumentRecord }) {
  const styles = useStyles();
  const { text, color, ground } = usePrice(document);
  return (
    <View style={[styles.tag, { backgroundColor: ground }]}>
      <Text style={[styles.text, { color }]}>{text}</Text>
    </View>
  );
}

const useStyles = makeStyles(() => ({
  tag: { paddingHorizontal: 8, paddingVertical: 3, borderRadius: 8 },
  text: { fontSize: 13, lineHeight: 18, fontWeight: '600' },
}));
