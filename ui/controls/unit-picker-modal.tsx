import { useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { toastInfo } from '@/utils/dialogs';
import { PickerModal } from './picker-modal';
import type { PickerItem } from './wheel';

export interface UnitPickerProps<Value> {
  visible: boolean;
  title: string;
  onClose: () => void;
  onChoose: (value: Value) => void;
}

interface UnitPickerModalProps<Unit extends string, Value> extends UnitPickerProps<Value> {
  /** The wheels, and what they say together. A unit whose wheel hasn't been turned is missing. */
  read: (turned: Partial<Record<Unit, number>>) => {
    value: Value;
    /** Why it can't be chosen. The student reads it, and the wheels stay. */
    problem?: string;
    columns: { key: Unit; title: string; items: PickerItem<number>[]; value: number }[];
  };
}

/** A value of several units, a wheel each. Closing it in any other way than by confirming forgets what was turned. */
export function UnitPickerModal<Unit extends string, Value>({
  visible,
  title,
  read,
  onClose,
  onChoose,
}: UnitPickerModalProps<Unit, Value>) {
  const { t } = useLanguage();
  const [turned, turn] = useState<Partial<Record<Unit, number>>>({});
  const { value, problem, columns } = read(turned);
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
      columns={columns.map((column) => ({
        ...column,
        onChange: (chosen: number) => turn((before) => ({ ...before, [column.key]: chosen })),
      }))}
      onCancel={close}
      onConfirm={() => {
        if (problem) return toastInfo(problem);
        onChoose(value);
        close();
      }}
    />
  );
}
