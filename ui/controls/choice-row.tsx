import type { ReactNode } from 'react';
import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { Icon } from './icon';
import { Pressable } from './pressable';
import { Text } from './text';

interface ChoiceRowProps {
  title: string;
  detail?: string;
  /** Stands beside the tick. */
  children?: ReactNode;
  selected: boolean;
  disabled?: boolean;
  /** More than one can be chosen. */
  several?: boolean;
  onPress: () => void;
}

/** One of several things of which one can be chosen, or more. */
export function ChoiceRow({ title, detail, selected, disabled, several, children, onPress }: ChoiceRowProps) {
  const styles = useStyles();
  return (
    <Pressable
      label={detail ? `${title}, ${detail}` : title}
      role={several ? 'checkbox' : 'radio'}
      checked={selected}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, selected && styles.selected, disabled && styles.disabled]}
    >
      <View style={styles.texts}>
        <Text style={[styles.title, selected && styles.selectedTitle]}>{title}</Text>
        {detail && <Text variant="secondary">{detail}</Text>}
      </View>
      {children}
      {several ? (
        <Icon
          name={selected ? 'checkbox' : 'square-outline'}
          size={22}
          color={selected ? 'brand' : 'textHint'}
        />
      ) : (
        selected && <Icon name="checkmark-circle" size={22} color="brand" />
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 12,
  },
  selected: { backgroundColor: theme.brandSoft },
  disabled: { opacity: 0.4 },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: 16, lineHeight: 22 },
  selectedTitle: { color: theme.brandText, fontWeight: '600' },
}));
