import { useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { PickerModal } from './picker-modal';

interface TimePickerModalProps {
  visible: boolean;
  title: string;
  /** Where the wheels stand at first: "08:30". */
  time: string;
  onClose: () => void;
  onChoose: (time: string) => void;
}

const twoDigits = (value: number) => String(value).padStart(2, '0');
const upTo = (count: number) => Array.from({ length: count }, (_, value) => ({ value, label: twoDigits(value) }));
const HOURS = upTo(24);
const MINUTES = upTo(60);

/** A clock time on two wheels. */
export function TimePickerModal({ visible, title, time, onClose, onChoose }: TimePickerModalProps) {
  const { t } = useLanguage();
  const [turned, turn] = useState<{ hour?: number; minute?: number }>({});
  const [startHour, startMinute = 0] = time.split(':').map((part) => parseInt(part, 10) || 0);
  const { hour = startHour, minute = startMinute } = turned;
  const close = () => {
    turn({});
    onClose();
  };
  return (
    <PickerModal
      visible={visible}
      title={title}
      cancelText={t('common.cancel')}
      confirmText={t('common.confirm')}
      columns={[
        {
          key: 'hour',
          title: t('common.hourUnit'),
          items: HOURS,
          value: hour,
          onChange: (chosen: number) => turn((before) => ({ ...before, hour: chosen })),
        },
        {
          key: 'minute',
          title: t('common.minuteUnit'),
          items: MINUTES,
          value: minute,
          onChange: (chosen: number) => turn((before) => ({ ...before, minute: chosen })),
        },
      ]}
      onCancel={close}
      onConfirm={() => {
        onChoose(`${twoDigits(hour)}:${twoDigits(minute)}`);
        close();
      }}
    />
  );
}
