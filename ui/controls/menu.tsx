import type { ReactNode } from 'react';
import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Icon, type IconName } from './icon';
import { Pressable } from './pressable';
import { signColors } from './sign-colors';
import { Text } from './text';

/** Rows that lead on, on one card. */
export function Menu({ children }: { children: ReactNode }) {
  const styles = useStyles();
  return <View style={styles.menu}>{children}</View>;
}

export interface MenuItemProps {
  icon: IconName;
  /** Of the icon and the tile behind it. */
  color: `#${string}`;
  title: string;
  value?: string | number;
  /** For the screen reader, when title and value don't say it all. */
  label?: string;
  disabled?: boolean;
  /** Stands in place of the arrow. */
  children?: ReactNode;
  onPress: () => void;
}

export function MenuItem({ icon, color, title, value = '', label, disabled, children, onPress }: MenuItemProps) {
  const styles = useStyles();
  const { sign, tile } = signColors(color, useTheme().isDark);
  const hasValue = value !== '';
  const name = hasValue ? `${title}, ${value}` : title;
  return (
    <Pressable label={label ?? name} disabled={disabled} onPress={onPress} style={styles.item}>
      <View style={[styles.tile, { backgroundColor: tile }]}>
        <Icon name={icon} size={18} color={sign} />
      </View>
      <View style={styles.texts}>
        <Text variant="label" style={styles.title}>
          {title}
        </Text>
        {hasValue && (
          <Text variant="secondary" style={styles.value}>
            {value}
          </Text>
        )}
      </View>
      {children ?? <Icon name="chevron-forward" size={16} color="textHint" />}
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  // The ground shows through the gaps between the rows.
  menu: { borderRadius: 16, overflow: 'hidden', gap: 1, backgroundColor: theme.separator },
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
  /** The value goes below the title where both don't fit side by side. */
  texts: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 },
  title: { maxWidth: '100%' },
  value: { maxWidth: 150, marginLeft: 'auto', textAlign: 'right' },
}));
