import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';
import { KindTile } from './kind-tile';

interface ShelfRowProps {
  ext?: string;
  title: string;
  /** What else the row says, for the screen reader. */
  hint?: string;
  facts: string;
  onPress: () => void;
  children?: ReactNode;
}

/** A document among a student's own. */
export function ShelfRow({ ext, title, hint, facts, onPress, children }: ShelfRowProps) {
  const styles = useStyles();
  return (
    <Pressable label={[title, hint].filter(Boolean).join(', ')} onPress={onPress} style={styles.card}>
      <KindTile ext={ext} />
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        <Text style={styles.quiet}>{facts}</Text>
        {children}
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { flexDirection: 'row', gap: 12, padding: 14, marginBottom: 12, borderRadius: 16, backgroundColor: theme.card },
  texts: { flex: 1, gap: 3 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  quiet: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
}));
