import type { ReactNode } from 'react';
import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { Button } from './button';
import { Overlay } from './overlay';
import { Text } from './text';

interface WheelCardProps {
  visible: boolean;
  title: string;
  /** Room for several wheels. */
  wide?: boolean;
  gapBelow: number;
  cancelText: string;
  confirmText: string;
  onCancel: () => void;
  onConfirm: () => void;
  children: ReactNode;
}

/** The card that both wheel pickers share. It closes when its owner says so. */
export function WheelCard({
  visible,
  title,
  wide = false,
  gapBelow,
  cancelText,
  confirmText,
  onCancel,
  onConfirm,
  children,
}: WheelCardProps) {
  const styles = useStyles();
  return (
    <Overlay visible={visible} margin={16} onClose={onCancel}>
      <View style={[styles.card, wide && styles.wide, { marginBottom: gapBelow }]}>
        <Text variant="heading" role="heading" style={styles.title}>
          {title}
        </Text>
        {children}
        <View style={styles.buttons}>
          <Button title={cancelText} variant="secondary" onPress={onCancel} style={styles.button} />
          <Button title={confirmText} onPress={onConfirm} style={styles.button} />
        </View>
      </View>
    </Overlay>
  );
}

const useStyles = makeStyles((theme) => ({
  card: {
    width: '100%',
    maxWidth: 420,
    padding: 16,
    gap: 16,
    borderRadius: 24,
    backgroundColor: theme.card,
  },
  wide: { maxWidth: 560 },
  title: { textAlign: 'center', paddingTop: 4 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
}));
