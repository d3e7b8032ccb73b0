import type { CSSProperties } from 'react';
import type { DayButtonProps } from './calendar';

/** The Tab key finds the chosen day, the arrow keys the others. */
export const DayButton = ({ day, label, isChosen, isToday, onPress, children }: DayButtonProps) => (
  <button
    type="button"
    role="radio"
    aria-checked={isChosen}
    aria-current={isToday ? 'date' : undefined}
    aria-label={label}
    tabIndex={isChosen ? 0 : -1}
    data-day={day}
    onClick={onPress}
    style={style}
  >
    {children}
  </button>
);

const style: CSSProperties = {
  flex: 1,
  display: 'flex',
  flexDirection: 'column',
  alignItems: 'center',
  justifyContent: 'center',
  minWidth: 0,
  padding: 0,
  border: 0,
  background: 'none',
  color: 'inherit',
  font: 'inherit',
  cursor: 'pointer',
  touchAction: 'manipulation',
};
