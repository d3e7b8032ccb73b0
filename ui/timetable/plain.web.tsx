import type { MouseEvent } from 'react';
import type { TextProps, ViewProps, ViewStyle } from 'react-native';
import { resolveStyle, sheet } from '@/ui/controls/element-style';
import { useFont } from '@/ui/providers/font';

/** For the view around plain texts: they take their font from there. */
export const usePlainFont = (): ViewStyle => ({ fontFamily: useFont().fontFamily ?? 'System' }) as ViewStyle;

export function PlainView({
  testID,
  style,
  onActivate,
  children,
  'aria-label': label,
  'aria-current': current,
}: ViewProps & { onActivate?: () => void; 'aria-current'?: 'date' }) {
  const [className, inline] = resolveStyle([styles.view, onActivate && styles.button, style]);
  if (!onActivate) {
    return (
      <div data-testid={testID} aria-label={label} aria-current={current} className={className} style={inline}>
        {children}
      </div>
    );
  }
  const activate = (event: MouseEvent) => {
    event.stopPropagation();
    onActivate();
  };
  return (
    <button
      type="button"
      // Said outright, else a sheet that gives the focus back takes the button out of the order of the Tab key.
      tabIndex={0}
      data-testid={testID}
      aria-label={label}
      className={className}
      style={inline}
      onClick={activate}
    >
      {children}
    </button>
  );
}

export function PlainText({ numberOfLines: lines = 0, adjustsFontSizeToFit, style, children }: TextProps) {
  const [className, inline] = resolveStyle([
    styles.text,
    style,
    lines === 1 && (adjustsFontSizeToFit ? styles.cutLine : styles.line),
    lines > 1 && styles.lines,
  ]);
  return (
    <div className={className} style={lines > 1 ? { ...inline, WebkitLineClamp: lines } : inline}>
      {children}
    </div>
  );
}

export const PlainScroll = ({ style, ...rest }: ViewProps) => (
  <PlainView {...rest} style={[styles.scroll, style]} />
);

/** Font and colour come from the page. */
const styles = sheet({
  view: { position: 'relative', display: 'flex', flexDirection: 'column', boxSizing: 'border-box', minWidth: 0 },
  button: { appearance: 'none', borderWidth: 0, padding: 0, fontFamily: 'inherit', cursor: 'pointer' },
  text: { boxSizing: 'border-box', whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' },
  line: { overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap', textWrap: 'nowrap' },
  cutLine: { whiteSpace: 'nowrap' },
  lines: { display: '-webkit-box', WebkitBoxOrient: 'vertical', overflow: 'hidden' },
  scroll: { overflowY: 'auto', overscrollBehavior: 'contain' },
});
