import { useState } from 'react';
import { ValueRow } from './form';
import { TimePickerModal } from './time-picker-modal';

interface TimeRowProps {
  label: string;
  /** "08:30" */
  value: string;
  onChange: (time: string) => void;
}

/** A row whose clock time is chosen on wheels. */
export function TimeRow({ label, value, onChange }: TimeRowProps) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <ValueRow label={label} value={value} onPress={() => setIsOpen(true)} />
      <TimePickerModal visible={isOpen} title={label} time={value} onClose={() => setIsOpen(false)} onChoose={onChange} />
    </>
  );
}
