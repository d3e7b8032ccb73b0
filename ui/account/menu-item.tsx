import Ionicons from '@expo/vector-icons/Ionicons';
import { View } from 'react-native';
import type { IconName } from '@/ui/controls/button';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';

export interface MenuItemProps {
  icon: IconName;
  /** Of the icon and the tile behind it. */
  color: string;
  title: string;
  value: string | number;
  onPress: () => void;
}

export function MenuItem({ icon, color, title, value, onPress }: MenuItemProps) {
  const { theme } = useTheme();
  const styles = useStyles();
  return (
    <Pressable label={`${title}, ${value}`} onPress={onPress} style={styles.item}>
      <View style={[styles.tile, { backgroundColor: `${color}1f` }]}>
        <Ionicons name={icon} size={18} color={color} />
      </View>
      <Text variant="label" style={styles.title}>
        {title}
      </Text>
      <Text variant="secondary" style={styles.value}>
        {value}
      </Text>
      <Ionicons name="chevron-forward" size={16} color={theme.textHint} />
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  item: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    paddingHorizontal: 16,
    paddingVertical: 12,
    backgroundColor: theme.card,
  },
  tile: { width: 34, height: 34, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1 },
  value: { maxWidth: 150, textAlign: 'right' },
}));
