import { use, useEffect, useEffectEvent, useRef, useState, type CSSProperties } from 'react';
import type { SliderProps } from './form';
import { StillContext } from './still';

/** The browser's own: it knows the arrow keys. */
export function Slider({ label, value, min, max, step, text, onSlide, onChange }: SliderProps) {
  const input = useRef<HTMLInputElement>(null);
  /** Where the thumb is while it is held. */
  const [held, hold] = useState<number>();
  const shown = held ?? value;
  const before = useRef(value);

  const release = useEffectEvent(() => {
    hold(undefined);
    onChange(input.current!.valueAsNumber);
  });
  useEffect(() => {
    // React knows only the event that comes with every step.
    const element = input.current!;
    const onRelease = () => release();
    element.addEventListener('change', onRelease);
    return () => element.removeEventListener('change', onRelease);
  }, []);

  return (
    <input
      ref={input}
      type="range"
      aria-label={label}
      aria-valuetext={text}
      min={min}
      max={max}
      step={step}
      disabled={use(StillContext)}
      value={shown}
      onChange={({ target }) => {
        hold(target.valueAsNumber);
        onSlide?.(target.valueAsNumber);
      }}
      onPointerDown={() => {
        before.current = value;
      }}
      // The finger scrolls the page, which the browser finds out after it has moved the thumb there.
      onPointerCancel={() => {
        hold(undefined);
        onSlide?.(before.current);
      }}
      style={{ '--part': (shown - min) / (max - min) } as CSSProperties}
    />
  );
}
