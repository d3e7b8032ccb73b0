import { View } from 'react-native';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';
import type { Metric } from '@/utils/grades/grades';

type Size = keyof typeof SIZES;

const SIZES = {
  huge: { fontSize: 44, lineHeight: 52 },
  large: { fontSize: 26, lineHeight: 32 },
  regular: { fontSize: 18, lineHeight: 24 },
} as const;

/** A small label over its figure. */
export function Figure({ metric: { label, value, of }, size = 'regular' }: { metric: Metric; size?: Size }) {
  const styles = useStyles();
  return (
    <View accessible style={styles.figure}>
      <Text style={styles.label}>{label}</Text>
      <View style={styles.line}>
        <Text numberOfLines={1} maxFontSizeMultiplier={1.4} style={[styles.value, SIZES[size]]}>
          {value}
        </Text>
        {of !== undefined && (
          <Text maxFontSizeMultiplier={1.4} style={[styles.of, size === 'large' && styles.largeOf]}>{` / ${of}`}</Text>
        )}
      </View>
    </View>
  );
}

/** What a student asks for first: the first figure has the most room. */
export function SummaryCard({ metrics }: { metrics: Metric[] }) {
  const styles = useStyles();
  const [first, second, ...rest] = metrics;
  if (!first) return null;
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <View style={[styles.half, styles.first]}>
          <Figure metric={first} size="huge" />
        </View>
        {second && (
          <View style={[styles.half, styles.second]}>
            <Figure metric={second} size="large" />
          </View>
        )}
      </View>
      {rest.length > 0 && (
        <View style={styles.rest}>
          {rest.map((metric, place) => (
            <View key={place} style={place === rest.length - 1 && place % 2 === 0 ? styles.whole : styles.half}>
              <Figure metric={metric} />
            </View>
          ))}
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  figure: { flex: 1, justifyContent: 'space-between' },
  label: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  value: { fontWeight: '700', fontVariant: ['tabular-nums'] },
  line: { flexDirection: 'row', alignItems: 'baseline' },
  of: { fontSize: 16, lineHeight: 20, color: theme.textHint, fontVariant: ['tabular-nums'] },
  largeOf: { fontSize: 18, lineHeight: 22 },
  card: { backgroundColor: theme.card, borderRadius: 16, paddingHorizontal: 20, paddingVertical: 14 },
  head: { flexDirection: 'row' },
  rest: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 8,
    marginTop: 14,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
  half: { width: '50%', paddingRight: 8 },
  /** Large letters take what they need, or the average would be cut. */
  first: { width: 'auto', minWidth: '50%' },
  second: { flexShrink: 1 },
  whole: { width: '100%' },
}));
