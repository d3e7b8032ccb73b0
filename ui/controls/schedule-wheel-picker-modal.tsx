import { useLanguage } from '@/ui/providers/language';
import { triggerPickerSelectionFeedback } from '@/utils/shell/picker-feedback';
import { Wheel, type PickerItem } from './wheel';
import { WheelCard } from './wheel-card';

export interface ScheduleWheelPickerModalProps<Value extends string | number> {
  visible: boolean;
  title: string;
  value: Value;
  data: readonly PickerItem<Value>[];
  onValueChange: (value: Value) => void;
  onClose: () => void;
  confirmText: string;
  /** The owner holds the value already; this only says that it is to be used. */
  onConfirm: () => void;
  /** The gap below the sheet, for one that must stand above the tab bar. */
  bottomOffset?: number;
  /** Long labels take two lines of smaller texts. */
  wraps?: boolean;
}

/** One wheel: the table of a course, the current week, the kind of background. */
export function ScheduleWheelPickerModal<Value extends string | number>({
  visible,
  title,
  value,
  data,
  onValueChange,
  onClose,
  confirmText,
  onConfirm,
  bottomOffset,
  wraps,
}: ScheduleWheelPickerModalProps<Value>) {
  const { t } = useLanguage();
  return (
    <WheelCard
      visible={visible}
      title={title}
      bottomOffset={bottomOffset}
      cancelText={t('common.cancel')}
      confirmText={confirmText}
      onCancel={onClose}
      onConfirm={onConfirm}
    >
      <Wheel
        label={title}
        items={data}
        value={value}
        wraps={wraps}
        onChange={(chosen) => {
          onValueChange(chosen);
          triggerPickerSelectionFeedback();
        }}
      />
    </WheelCard>
  );
}
