import { View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';

interface NoteRowProps {
  text: string;
  color?: 'textSecondary' | 'danger';
}

/** Something to know about the rows around it. */
export function NoteRow({ text, color = 'textSecondary' }: NoteRowProps) {
  const { theme } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <Icon name="information-circle-outline" size={22} color={color} />
      <Text variant="secondary" style={[styles.text, { color: theme[color] }]}>
        {text}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  row: {
    flexDirection: 'row',
    gap: 12,
    marginHorizontal: 16,
    paddingVertical: 14,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
  text: { flex: 1 },
}));
