import { createContext, useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { makeStyles } from '@/ui/providers/styles';
import { Button } from './button';
import { Overlay } from './overlay';
import { Text } from './text';

interface WheelCardProps {
  visible: boolean;
  title: string;
  /** Room for several wheels. */
  wide?: boolean;
  /** The gap below the card. Without it, the card keeps clear of the phone's own buttons. */
  bottomOffset?: number;
  cancelText: string;
  confirmText: string;
  onCancel: () => void;
  onConfirm: () => void;
  children: ReactNode;
}

/** What a card and its wheels know of each other. */
function createWheels() {
  const rests = new Set<() => void>();
  let isOpen = true;
  return {
    /** Registers a wheel by what brings it to rest. */
    join: (rest: () => void) => {
      rests.add(rest);
      return () => void rests.delete(rest);
    },
    rest: () => rests.forEach((rest) => rest()),
    /** A wheel that turns on while its card leaves chooses nothing more. */
    isOpen: () => isOpen,
    setOpen: (next: boolean) => {
      isOpen = next;
    },
  };
}

export const WheelsContext = createContext({ ...createWheels(), confirm: () => {} });

/** The card that both wheel pickers share. It closes when its owner says so. */
export function WheelCard({
  visible,
  title,
  wide = false,
  bottomOffset,
  cancelText,
  confirmText,
  onCancel,
  onConfirm,
  children,
}: WheelCardProps) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const [confirmed, setConfirmed] = useState(0);
  const [wheels] = useState(() => {
    const all = createWheels();
    return {
      ...all,
      /** What stands under the bands counts, also while a wheel still turns. */
      confirm: () => {
        all.rest();
        setConfirmed((times) => times + 1);
      },
    };
  });
  useEffect(() => wheels.setOpen(visible), [wheels, visible]);

  // By now the owner holds what the wheels have just reported.
  const confirm = useEffectEvent(() => visible && onConfirm());
  useEffect(() => {
    if (confirmed) confirm();
  }, [confirmed]);

  return (
    <Overlay visible={visible} margin={16} onClose={onCancel}>
      <WheelsContext value={wheels}>
        <View style={[styles.card, wide && styles.wide, { marginBottom: bottomOffset ?? Math.max(12, insets.bottom) }]}>
          <Text variant="heading" role="heading" style={styles.title}>
            {title}
          </Text>
          {children}
          <View style={styles.buttons}>
            <Button title={cancelText} variant="secondary" onPress={onCancel} style={styles.button} />
            <Button title={confirmText} onPress={wheels.confirm} style={styles.button} />
          </View>
        </View>
      </WheelsContext>
    </Overlay>
  );
}

const useStyles = makeStyles((theme) => ({
  card: {
    width: '100%',
    maxWidth: 420,
    padding: 16,
    gap: 16,
    borderRadius: 20,
    backgroundColor: theme.card,
  },
  wide: { maxWidth: 560 },
  title: { textAlign: 'center', paddingTop: 4 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
}));
