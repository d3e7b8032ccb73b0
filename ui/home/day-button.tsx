import { StyleSheet } from 'react-native';
import { Pressable } from '@/ui/controls/pressable';
import type { DayButtonProps } from './calendar';


/** One day of the calendar. In the browser a plain button, since a month has forty of them. */
export const DayButton = ({ label, isChosen, onPress, children }: DayButtonProps) => (
  <Pressable label={label} role="radio" checked={isChosen} onPress={onPress} style={styles.button}>
    {children}
  </Pressable>
);

const styles = StyleSheet.create({ button: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
