import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { triggerPickerSelectionFeedback } from '@/utils/shell/picker-feedback';
import { Text } from './text';
import { Wheel, type PickerItem } from './wheel';
import { WheelCard } from './wheel-card';

export interface PickerColumn<Value extends string | number = any> {
  key: string;
  /** Stands above the wheel. */
  title?: string;
  items: readonly PickerItem<Value>[];
  value: Value;
  onChange: (value: Value) => void;
}

export interface PickerModalProps {
  visible: boolean;
  title: string;
  columns: readonly PickerColumn[];
  onCancel: () => void;
  /** The owner holds the values already; this only says that they are to be used. */
  onConfirm: () => void;
  cancelText?: string;
  confirmText?: string;
}

/** One or more wheels side by side: a date, a time, a weekday with its periods. */
export function PickerModal({
  visible,
  title,
  columns,
  onCancel,
  onConfirm,
  cancelText = '取消',
  confirmText = '确定',
}: PickerModalProps) {
  const styles = useStyles();
  return (
    <WheelCard
      visible={visible}
      title={title}
      wide={columns.length > 1}
      cancelText={cancelText}
      confirmText={confirmText}
      onCancel={onCancel}
      onConfirm={onConfirm}
    >
      <View style={styles.columns}>
        {columns.map(({ key, title: heading, items, value, onChange }) => (
          <View key={key} style={styles.column}>
            {heading && (
              <Text variant="secondary" numberOfLines={1} style={styles.heading}>
                {heading}
              </Text>
            )}
            <Wheel
              label={heading ?? title}
              items={items.map((item) => ({ value: item.value, label: item.label ?? String(item.value) }))}
              value={value}
              dense={columns.length > 2}
              onChange={(chosen) => {
                onChange(chosen);
                triggerPickerSelectionFeedback();
              }}
            />
          </View>
        ))}
      </View>
    </WheelCard>
  );
}

const useStyles = makeStyles(() => ({
  columns: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
  column: { flex: 1, gap: 8 },
  heading: { textAlign: 'center' },
}));
