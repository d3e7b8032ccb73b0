import { View } from 'react-native';
import type { DocumentRecord } from '@/api/documents';
import { UserAvatar } from '@/ui/controls/avatar';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useAge } from '@/ui/shell/use-age';
import { formatFileSize, formatRelativeTime } from '@/utils/documents/display';
import { KindTile } from './kind-tile';
import { usePrice } from './price';
import { downloadsOf, kindOf, titleOf } from './texts';

/** What a document is and who shared it, with its facts as badges. Only the price has a colour. */
export function DocumentHeader({ document }: { document: DocumentRecord }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const price = usePrice(document);
  const age = useAge(() => formatRelativeTime(document.create_time, t));
  const scope = document.is_general ? t('documents.generalMaterial') : document.school_name;
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <KindTile ext={document.ext} size={52} />
        <View style={styles.texts}>
          <Text role="heading" aria-level={2} numberOfLines={3} style={styles.title}>
            {titleOf(document, currentLanguage)}
          </Text>
          <View style={styles.uploader}>
            <UserAvatar avatar={document.uploader_avatar} nickname={document.uploader_nickname} size={20} />
            <Text style={styles.quiet}>
              {`${document.uploader_nickname || t('documents.uploader')}  ·  ${age}`}
            </Text>
          </View>
        </View>
      </View>
      <View style={styles.facts}>
        <Fact text={kindOf(document)} />
        <Fact text={formatFileSize(document.file_size, currentLanguage)} />
        <Fact text={price.text} color={price.color} ground={price.ground} />
        <Fact text={String(downloadsOf(document))} icon="arrow-down-circle-outline" />
        {!!scope && <Fact text={scope} />}
      </View>
    </View>
  );
}

interface FactProps {
  text: string;
  icon?: IconName;
  color?: string;
  ground?: string;
}

function Fact({ text, icon, color, ground }: FactProps) {
  const styles = useStyles();
  return (
    <View style={[styles.fact, ground !== undefined && { backgroundColor: ground }]}>
      {icon && <Icon name={icon} size={14} color="textSecondary" />}
      <Text style={[styles.factText, color !== undefined && { color }]}>{text}</Text>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { gap: 14, padding: 16, borderRadius: 16, backgroundColor: theme.card },
  head: { flexDirection: 'row', gap: 12 },
  texts: { flex: 1, gap: 6 },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '700' },
  uploader: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  quiet: { flexShrink: 1, fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%', paddingHorizontal: 8, paddingVertical: 3, borderRadius: 8, backgroundColor: theme.fill },
  factText: { flexShrink: 1, fontSize: 13, lineHeight: 18, color: theme.textSecondary },
}));
