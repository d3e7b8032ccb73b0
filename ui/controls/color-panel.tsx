import { memo, useRef, useState } from 'react';
import { View } from 'react-native';
import ColorPicker, { HueSlider, Panel1, type ColorPickerRef } from 'reanimated-color-picker';
import { makeStyles } from '@/ui/providers/styles';
import { normalizePickerColor } from './picker-color';
import { Pressable } from './pressable';

export interface ColorPanelProps {
  /** Where it begins; later changes don't move it. */
  color?: string;
  /** Colours to choose with one tap. */
  swatches: readonly string[];
  /** Called when a finger lets go of the panel, and by a tap on a swatch. */
  onChange: (color: string) => void;
  /** Called while the finger moves, with the newest colour of each frame. */
  onPreview?: (color: string) => void;
}

const LONGEST_LINE = 9;

/** Brightness and saturation on a field, the hue below it, then ready colours. */
export const ColorPanel = memo(Panel, (before, now) =>
  // The colour comes back with every step of the finger, and the panel stands there already.
  (['swatches', 'onChange', 'onPreview'] as const).every((name) => before[name] === now[name]),
);

function Panel({ color, swatches, onChange, onPreview }: ColorPanelProps) {
  const styles = useStyles();
  const picker = useRef<ColorPickerRef>(null);
  const [start] = useState(normalizePickerColor(color));
  const newest = useRef<string>(undefined);

  function preview(hex: string) {
    // A slow phone reports colours faster than it shows them.
    if (!newest.current) requestAnimationFrame(showNewest);
    newest.current = hex;
  }

  function showNewest() {
    if (newest.current) onPreview?.(normalizePickerColor(newest.current));
    newest.current = undefined;
  }

  const lines = Math.ceil(swatches.length / LONGEST_LINE);
  // A hair less than its share: some phones round up, and the last of a line would drop to the next.
  const width = `${99.9 / Math.ceil(swatches.length / lines)}%` as const;
  return (
    <View style={styles.panel}>
      <ColorPicker
        ref={picker}
        value={start}
        thumbSize={28}
        thumbShape="circle"
        thumbInnerStyle={styles.thumb}
        boundedThumb
        sliderThickness={20}
        onChangeJS={onPreview && (({ hex }) => preview(hex))}
        onCompleteJS={({ hex }) => {
          newest.current = undefined;
          onChange(normalizePickerColor(hex));
        }}
        style={styles.picker}
      >
        <Panel1 style={styles.field} />
        <HueSlider style={styles.hue} />
      </ColorPicker>
      <View style={styles.swatches}>
        {swatches.map((swatch) => (
          <Pressable
            key={swatch}
            label={swatch}
            onPress={() => {
              picker.current?.setColor(swatch);
              onChange(swatch);
            }}
            style={[styles.target, { width }]}
          >
            <View style={[styles.swatch, { backgroundColor: swatch }]} />
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const useStyles = makeStyles((_, isDark) => ({
  panel: { flexShrink: 1, gap: 12 },
  picker: { flexShrink: 1, gap: 20 },
  /** Gives way in a low window, so that all around it has room. */
  field: { flexShrink: 1, height: 210, borderRadius: 16 },
  hue: { borderRadius: 10 },
  /** Else the thumb is lost on its own colour. */
  thumb: { borderWidth: 3, borderColor: '#fff', boxShadow: '0 1px 4px rgba(15, 23, 42, 0.4)' },
  swatches: { flexDirection: 'row', flexWrap: 'wrap' },
  target: { height: 44, alignItems: 'center', justifyContent: 'center' },
  swatch: {
    width: 32,
    height: 32,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: isDark ? 'rgba(255, 255, 255, 0.22)' : 'rgba(0, 0, 0, 0.12)',
  },
}));
