import type { MouseEvent, ReactElement } from 'react';
// eslint-disable-next-line no-restricted-imports -- The function below isn't in the types.
import * as ReactNative from 'react-native';
import type { TextProps, ViewProps } from 'react-native';

/** Turns React Native's styles and properties into those of an element, and does nothing else. */
const { StyleSheet, unstable_createElement: createElement } = ReactNative as typeof ReactNative & {
  unstable_createElement: (element: string, props: object) => ReactElement;
};

export function PlainView({ onActivate, style, ...rest }: ViewProps & { onActivate?: () => void }) {
  return createElement('div', {
    ...rest,
    ...(onActivate && {
      role: 'button',
      onClick: (event: MouseEvent) => {
        event.stopPropagation();
        onActivate();
      },
    }),
    style: [styles.view, onActivate && styles.button, style],
  });
}

export function PlainText({ numberOfLines: lines = 0, adjustsFontSizeToFit, minimumFontScale, textBreakStrategy, style, ...rest }: TextProps) {
  return createElement('div', {
    ...rest,
    style: [
      styles.text,
      style,
      lines === 1 && (adjustsFontSizeToFit ? styles.cutLine : styles.line),
      lines > 1 && [styles.lines, { WebkitLineClamp: lines }],
    ],
  });
}

export const PlainScroll = ({ style, ...rest }: ViewProps) => (
  <PlainView {...rest} style={[styles.scroll, style]} />
);

/** Font and colour come from the page. React Native's types don't know all that a browser does. */
const styles = StyleSheet.create({
  view: { position: 'relative', display: 'flex', flexDirection: 'column', boxSizing: 'border-box', minWidth: 0 },
  button: { appearance: 'none', borderWidth: 0, padding: 0, fontFamily: 'inherit', cursor: 'pointer' },
  text: { boxSizing: 'border-box', whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' },
  line: { overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap', textWrap: 'nowrap', maxWidth: '100%' },
  cutLine: { whiteSpace: 'nowrap' },
  lines: { display: '-webkit-box', WebkitBoxOrient: 'vertical', overflow: 'hidden' },
  scroll: { overflowY: 'auto', overscrollBehavior: 'contain' },
} as Record<string, object>);
