import { memo } from 'react';
import { View } from 'react-native';
import type { DocumentRecord } from '@/api/documents';
import { UserAvatar } from '@/ui/controls/avatar';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { formatFileSize } from '@/utils/documents/display';
import { KindTile } from './kind-tile';
import { PriceTag, usePrice } from './price';
import { descriptionOf, downloadsOf, kindOf, titleOf } from './texts';

interface DocumentCardProps {
  document: DocumentRecord;
  open: (document: DocumentRecord) => void;
}

/** A document on the shelf: one look tells kind, title and price. A card stays as it is while others come and go. */
export const DocumentCard = memo(function DocumentCard({ document, open }: DocumentCardProps) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const price = usePrice(document);
  const title = titleOf(document, currentLanguage);
  const description = descriptionOf(document, currentLanguage);
  const scope = document.is_general ? t('documents.generalMaterial') : document.school_name;
  const uploader = document.uploader_nickname || t('documents.uploader');
  const ext = kindOf(document);
  return (
    <Pressable
      label={[title, price.text, scope, ext, uploader].filter(Boolean).join(', ')}
      onPress={() => open(document)}
      style={styles.card}
    >
      <KindTile ext={document.ext} />
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        {!!scope && (
          <Text numberOfLines={1} style={styles.quiet}>
            {scope}
          </Text>
        )}
        {description !== '' && (
          <Text numberOfLines={1} style={styles.quiet}>
            {description}
          </Text>
        )}
        <View style={styles.line}>
          <View style={styles.facts}>
            <Text style={styles.fact}>{`${ext}  ·  ${formatFileSize(document.file_size, currentLanguage)}  ·`}</Text>
            <Icon name="arrow-down-circle-outline" size={14} color="textSecondary" />
            <Text style={styles.fact}>{downloadsOf(document)}</Text>
          </View>
          <PriceTag document={document} />
        </View>
        <View style={styles.uploader}>
          <UserAvatar avatar={document.uploader_avatar} nickname={document.uploader_nickname} size={16} />
          <Text numberOfLines={1} style={styles.name}>
            {uploader}
          </Text>
        </View>
      </View>
    </Pressable>
  );
});

const useStyles = makeStyles((theme) => ({
  card: { flexDirection: 'row', gap: 12, padding: 14, marginBottom: 10, borderRadius: 16, backgroundColor: theme.card },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  quiet: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  /** A large text puts the price below the facts. */
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 4, marginTop: 2 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 5, maxWidth: '100%' },
  fact: { fontSize: 12, lineHeight: 16, color: theme.textSecondary, fontVariant: ['tabular-nums'] },
  uploader: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1, fontSize: 12, lineHeight: 16, color: theme.textSecondary },
}));
