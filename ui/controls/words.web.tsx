import type { ReactNode } from 'react';
import { Text, type TextProps } from 'react-native';
import { resolveStyle, sheet } from './element-style';

/**
 * A text that holds nothing but words. In the browser every other text brings along press handling, measuring and a
 * writing direction for what stands inside it; lists are drawn much faster without.
 */
export function Words(props: TextProps) {
  const {
    style,
    children,
    numberOfLines: lines = 0,
    selectable,
    'aria-label': label,
    'aria-hidden': isHidden,
    // For phones alone.
    allowFontScaling,
    maxFontSizeMultiplier,
    textBreakStrategy: breaking,
    android_hyphenationFrequency,
    importantForAccessibility,
    ...more
  } = props;
  const balanced = breaking === 'balanced' && styles.balanced;
  if (Object.keys(more).length) return <Text {...props} style={[style, balanced]} />;

  const [className, inline] = resolveStyle([
    styles.text$raw,
    lines === 1 && styles.line,
    lines > 1 && styles.lines,
    style,
    selectable === false && styles.fixed,
    balanced,
  ]);
  return (
    <div
      dir="auto"
      lang={isChinese(children) ? 'zh' : undefined}
      aria-label={label}
      aria-hidden={isHidden || undefined}
      className={className}
      style={lines > 1 ? { ...inline, WebkitLineClamp: lines } : inline}
    >
      {children}
    </div>
  );
}

/** How a Chinese text is known where another language is spoken, whose way to break lines would tear it apart. */
const CHINESE: Record<string, RegExp> = {
  // Korean breaks at blanks alone, and Chinese has none.
  'ko-KR': /^[^\uac00-\ud7af]*[\u4e00-\u9fff][^\uac00-\ud7af]*$/,
  // Japanese breaks between phrases. Its sentences have kana, and another comma.
  'ja-JP': /^[^\u3040-\u30ff]*[，。][^\u3040-\u30ff]*$/,
};

const isChinese = (text: ReactNode) => typeof text === 'string' && CHINESE[document.documentElement.lang]?.test(text);

/** The same as of every other text. */
const styles = sheet({
  text$raw: {
    backgroundColor: 'transparent',
    border: '0 solid black',
    boxSizing: 'border-box',
    color: 'black',
    display: 'inline',
    font: '14px System',
    listStyle: 'none',
    margin: 0,
    padding: 0,
    position: 'relative',
    textAlign: 'start',
    textDecoration: 'none',
    whiteSpace: 'pre-wrap',
    wordWrap: 'break-word',
  },
  line: { maxWidth: '100%', overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap', wordWrap: 'normal' },
  lines: {
    display: '-webkit-box',
    maxWidth: '100%',
    overflow: 'clip',
    textOverflow: 'ellipsis',
    WebkitBoxOrient: 'vertical',
  },
  fixed: { userSelect: 'none' },
  balanced: { textWrap: 'balance' },
});
