import { useLayoutEffect, useRef, type ReactNode } from 'react';

export interface WeekStripProps {
  week: number;
  weeks: number;
  onWeekChange: (week: number) => void;
  renderWeek: (week: number) => ReactNode;
}

/** The browser moves the weeks by itself, like any scrolled content, and rests on whole ones. */
export function WeekStrip({ week, weeks, onWeekChange, renderWeek }: WeekStripProps) {
  const strip = useRef<HTMLDivElement>(null);
  const seen = useRef(0);

  useLayoutEffect(() => {
    const element = strip.current!;
    if (seen.current === week) return;
    seen.current = week;
    element.scrollLeft = (week - 1) * element.clientWidth;
  }, [week]);

  return (
    <div
      ref={strip}
      style={{ flex: 1, display: 'flex', overflowX: 'auto', overflowY: 'hidden', scrollSnapType: 'x mandatory', scrollbarWidth: 'none' }}
      onScroll={({ currentTarget }) => {
        const passing = Math.round(currentTarget.scrollLeft / currentTarget.clientWidth) + 1;
        if (passing === seen.current) return;
        seen.current = passing;
        onWeekChange(passing);
      }}
    >
      {Array.from({ length: weeks }, (_, index) => (
        <div key={index} style={{ flex: 'none', width: '100%', contain: 'strict', overflowY: 'auto', scrollSnapAlign: 'start', scrollSnapStop: 'always' }}>
          {renderWeek(index + 1)}
        </div>
      ))}
      <button data-testid="previous-week" style={{ position: 'absolute', left: 0, top: 0 }} onClick={() => onWeekChange(Math.max(1, week - 1))}>‹</button>
      <button data-testid="next-week" style={{ position: 'absolute', right: 0, top: 0 }} onClick={() => onWeekChange(Math.min(weeks, week + 1))}>›</button>
    </div>
  );
}
