import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';

/** Above the cards of a module; its controls stand at the right. */
export function SectionTitle({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <Text variant="heading" role="heading" style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const useStyles = makeStyles(() => ({
  /** Its controls are 44 high, its text keeps the usual distance to its neighbours. */
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44, marginTop: -4 },
  title: { flex: 1 },
}));
