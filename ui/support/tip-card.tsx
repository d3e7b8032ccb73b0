import { View } from 'react-native';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';

/** What helps us to help. A long tip is divided at its empty lines; its numbers hang, and its end stands out. */
export function TipCard({ title, text }: { title: string; text: string }) {
  const styles = useStyles();
  const paragraphs = text.split('\n\n');
  const isLong = paragraphs.length > 1;
  return (
    <View style={styles.card}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {paragraphs.map((paragraph, place) => {
        const [, number, rest] = /^(\d+\.)\s*([^]+)$/.exec(paragraph) ?? [];
        return (
          <View key={place} style={styles.paragraph}>
            {number && <Text style={styles.number}>{number}</Text>}
            <Text style={[styles.text, isLong && styles.long, isLong && place === paragraphs.length - 1 && styles.last]}>
              {rest ?? paragraph}
            </Text>
          </View>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { gap: 10, padding: 16, borderRadius: 16, backgroundColor: theme.brandSoft },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '600', marginBottom: -6 },
  paragraph: { flexDirection: 'row' },
  number: { width: 24, fontSize: 14, lineHeight: 22, fontWeight: '600', color: theme.brandText },
  text: { flex: 1, fontSize: 14, lineHeight: 21, color: theme.textSecondary },
  long: { lineHeight: 22, color: theme.text },
  last: { fontWeight: '600' },
}));
