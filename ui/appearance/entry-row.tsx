import { View } from 'react-native';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { signColors } from '@/ui/controls/sign-colors';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';

interface EntryRowProps {
  icon: IconName;
  /** Of the icon and the tile behind it. */
  color: `#${string}`;
  title: string;
  description: string;
  /** Stands below another one on the same card. */
  follows?: boolean;
  onPress: () => void;
}

/** Leads on to a page of its own. */
export function EntryRow({ icon, color, title, description, follows = false, onPress }: EntryRowProps) {
  const styles = useStyles();
  const { sign, tile } = signColors(color, useTheme().isDark);
  return (
    <Pressable label={`${title}, ${description}`} onPress={onPress} style={[styles.row, follows && styles.line]}>
      <View style={[styles.tile, { backgroundColor: tile }]}>
        <Icon name={icon} size={18} color={sign} />
      </View>
      <View style={styles.texts}>
        <Text variant="label">{title}</Text>
        <Text variant="secondary" style={styles.description}>
          {description}
        </Text>
      </View>
      <Icon name="chevron-forward" size={16} color="textHint" />
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 65, paddingHorizontal: 16, paddingVertical: 12 },
  line: { borderTopWidth: 1, borderTopColor: theme.separator },
  tile: { width: 34, height: 34, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 2 },
  description: { fontSize: 13, lineHeight: 18 },
}));
