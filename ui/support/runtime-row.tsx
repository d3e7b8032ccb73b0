import { View } from 'react-native';
import { getRowStyle } from '@/ui/controls/form';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';

/** A fact about the running app, to be copied into a report. */
export function RuntimeRow({ label, value }: { label: string; value: string }) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <Text>{label}</Text>
      <Text selectable variant="secondary" style={styles.value}>
        {value}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  row: getRowStyle(theme),
  value: { flex: 1, textAlign: 'right' },
}));
