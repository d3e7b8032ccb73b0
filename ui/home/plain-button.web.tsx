import { resolveStyle, sheet } from '@/ui/controls/element-style';
import type { PlainButtonProps } from './calendar';

export function PlainButton({ label, onPress, choice, style, children }: PlainButtonProps) {
  const [className, inline] = resolveStyle([styles.button, style]);
  // The Tab key finds the chosen day, the arrow keys the others.
  const radio = choice && {
    role: 'radio',
    'aria-checked': choice.isChosen,
    'aria-current': choice.isToday ? ('date' as const) : undefined,
    tabIndex: choice.isChosen ? 0 : -1,
    'data-day': choice.day,
  };
  return (
    <button type="button" aria-label={label} onClick={onPress} {...radio} className={className} style={inline}>
      {children}
    </button>
  );
}

const styles = sheet({
  button: {
    appearance: 'none',
    display: 'flex',
    flexDirection: 'column',
    minWidth: 0,
    padding: 0,
    borderWidth: 0,
    backgroundColor: 'transparent',
    color: 'inherit',
    fontFamily: 'inherit',
    textAlign: 'left',
    cursor: 'pointer',
    touchAction: 'manipulation',
  },
});
