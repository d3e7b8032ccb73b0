import { View } from 'react-native';
import type { DocumentRecord } from '@/api/documents';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLargeTexts } from '@/ui/controls/use-large-texts';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { formatDate, formatFileSize } from '@/utils/documents/display';
import { usePrice } from './price';
import { downloadsOf, kindOf } from './texts';

/** For looking up; a fact that the server doesn't know leaves no gap. */
export function DocumentFacts({ document }: { document: DocumentRecord }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const price = usePrice(document);
  const { page_count, word_count } = document;
  const source = document.is_general ? t('documents.generalMaterial') : document.school_name;
  return (
    <View style={styles.card}>
      <InfoCell icon="document-outline" label={t('documents.fileType')} value={kindOf(document)} />
      <InfoCell icon="server-outline" label={t('documents.fileSize')} value={formatFileSize(document.file_size, currentLanguage)} />
      <InfoCell icon="download-outline" label={t('documents.downloadCount')} value={String(downloadsOf(document))} />
      <InfoCell icon="pricetag-outline" label={t('documents.downloadPrice')} value={price.text} color={price.color} />
      <InfoCell icon="school-outline" label={t('documents.schoolOrSource')} value={source || '-'} />
      <InfoCell icon="time-outline" label={t('documents.uploadTime')} value={formatDate(document.create_time)} />
      {page_count != null && <InfoCell icon="copy-outline" label={t('documents.pageCount')} value={String(page_count)} />}
      {word_count != null && <InfoCell icon="text-outline" label={t('documents.wordCount')} value={String(word_count)} />}
    </View>
  );
}

interface InfoCellProps {
  icon: IconName;
  label: string;
  value: string;
  color?: string;
}

function InfoCell({ icon, label, value, color }: InfoCellProps) {
  const styles = useStyles();
  return (
    <View style={[styles.cell, useLargeTexts() && styles.whole]}>
      <Icon name={icon} size={18} color="textHint" />
      <View style={styles.texts}>
        <Text variant="caption">{label}</Text>
        <Text numberOfLines={2} style={[styles.value, color !== undefined && { color }]}>
          {value}
        </Text>
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 14, padding: 16, borderRadius: 16, backgroundColor: theme.card },
  cell: { width: '50%', flexDirection: 'row', alignItems: 'center', gap: 10, paddingRight: 8 },
  whole: { width: '100%' },
  texts: { flex: 1 },
  value: { fontSize: 15, lineHeight: 20 },
}));
