import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';

interface PageErrorCardProps {
  title: string;
  description: string;
  /** Which page it is about. */
  address?: string;
  /** What may help, in smaller letters. */
  hint?: string;
  /** The ways on: buttons. */
  children: ReactNode;
}

/** Covers a page of the web that can't be shown; the bars around it stay. */
export function PageErrorCard({ title, description, address, hint, children }: PageErrorCardProps) {
  const styles = useStyles();
  return (
    <ScrollView style={styles.cover} contentContainerStyle={styles.place}>
      <View style={styles.card} role="alert">
        <Icon name="warning-outline" size={40} color="danger" />
        <Text variant="heading" role="heading" aria-live="polite" style={styles.text}>
          {title}
        </Text>
        <Text variant="secondary" numberOfLines={4} style={styles.text}>
          {description}
        </Text>
        {address && (
          <Text variant="caption" numberOfLines={2} style={[styles.text, styles.address]}>
            {address}
          </Text>
        )}
        {hint && (
          <Text variant="caption" style={styles.text}>
            {hint}
          </Text>
        )}
        <View style={styles.buttons}>{children}</View>
      </View>
    </ScrollView>
  );
}

const useStyles = makeStyles((theme) => ({
  cover: { position: 'absolute', inset: 0, backgroundColor: theme.background },
  place: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  card: {
    width: '100%',
    maxWidth: 320,
    padding: 20,
    gap: 8,
    borderRadius: 16,
    alignItems: 'center',
    backgroundColor: theme.card,
  },
  text: { textAlign: 'center' },
  address: { wordBreak: 'break-all' } as object,
  buttons: { alignSelf: 'stretch', gap: 8, marginTop: 12 },
}));
