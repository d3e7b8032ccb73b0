import { View } from 'react-native';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';

interface ChipProps {
  title: string;
  /** One of several, or as many as the student likes. */
  role: 'radio' | 'checkbox';
  checked: boolean;
  onPress: () => void;
}

/** A short choice on the ground of the page. Its room for the finger is higher than what is seen. */
export function Chip({ title, role, checked, onPress }: ChipProps) {
  const styles = useStyles();
  return (
    <Pressable label={title} role={role} checked={checked} onPress={onPress} style={styles.room}>
      <View style={[styles.chip, checked && styles.chosen]}>
        <Text variant="secondary" numberOfLines={1} style={checked && styles.chosenText}>
          {title}
        </Text>
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  room: { minHeight: 44, maxWidth: '100%', justifyContent: 'center' },
  chip: { minHeight: 34, paddingHorizontal: 14, borderRadius: 17, justifyContent: 'center', backgroundColor: theme.card },
  chosen: { backgroundColor: theme.brandSoft },
  chosenText: { color: theme.brandText, fontWeight: '600' },
}));
