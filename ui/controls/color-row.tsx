import { useState } from 'react';
import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import type { ColorPanelProps } from './color-panel';
import { ColorSheet } from './color-sheet';
import { ValueRow } from './form';
import { normalizePickerColor } from './picker-color';

export interface ColorRowProps extends Omit<ColorPanelProps, 'color'> {
  label: string;
  /** The colour in use, in any notation. */
  value: string;
  /** Stands behind the colour: "#1677FF" unless something else is said. */
  text?: string;
  /** Heads the sheet, when the row's own label doesn't do. */
  title?: string;
  /** The colour counts once it is confirmed; closing the sheet in any other way leaves it as it was. */
  confirms?: boolean;
}

/** A row whose colour is chosen on the colour panel. Each choice counts at once, unless it is to be confirmed. */
export function ColorRow({ label, value, text, title = label, confirms, onChange, ...panel }: ColorRowProps) {
  const styles = useStyles();
  const [isOpen, setIsOpen] = useState(false);
  const [pending, setPending] = useState('');
  const close = () => setIsOpen(false);
  function open() {
    setPending(normalizePickerColor(value));
    setIsOpen(true);
  }
  function confirm() {
    close();
    onChange(pending);
  }
  return (
    <>
      <ValueRow label={label} value={text ?? normalizePickerColor(value).toUpperCase()} onPress={open}>
        <View style={[styles.colour, { backgroundColor: value }]} />
      </ValueRow>
      <ColorSheet
        {...panel}
        visible={isOpen}
        title={title}
        color={value}
        onChange={confirms ? setPending : onChange}
        onClose={close}
        onConfirm={confirms ? confirm : close}
      />
    </>
  );
}

const useStyles = makeStyles((_, isDark) => ({
  colour: {
    width: 24,
    height: 24,
    borderRadius: 7,
    borderWidth: 1,
    borderColor: isDark ? 'rgba(255, 255, 255, 0.22)' : 'rgba(0, 0, 0, 0.08)',
  },
}));
