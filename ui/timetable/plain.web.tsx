import type { ReactElement } from 'react';
import * as ReactNative from 'react-native';
import type { TextProps, ViewProps } from 'react-native';

/** Turns React Native's props and styles into those of an element, and does nothing else. */
const { StyleSheet, unstable_createElement: createElement } = ReactNative as typeof ReactNative & {
  unstable_createElement: (element: string, props: object) => ReactElement;
};

export function PlainView({ onActivate, style, ...rest }: ViewProps & { onActivate?: () => void }) {
  return createElement('div', {
    ...rest,
    ...(onActivate && { role: 'button', onClick: onActivate }),
    style: [styles.view, style],
  });
}

export function PlainText({ numberOfLines, adjustsFontSizeToFit, style, ...rest }: TextProps) {
  return createElement('div', {
    ...rest,
    style: [
      styles.text,
      numberOfLines === 1 && !adjustsFontSizeToFit && styles.oneLine,
      numberOfLines !== undefined && numberOfLines > 1 && styles.lines,
      style,
      numberOfLines !== undefined && numberOfLines > 1 && { WebkitLineClamp: numberOfLines },
    ],
  });
}

const styles = StyleSheet.create({
  view: { display: 'flex', flexDirection: 'column', boxSizing: 'border-box', margin: 0, padding: 0, minWidth: 0, borderWidth: 0, position: 'relative' },
  /** Font and colour come from the page. */
  text: { whiteSpace: 'pre-wrap', overflowWrap: 'break-word' } as object,
  oneLine: { overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap' } as object,
  lines: { display: '-webkit-box', WebkitBoxOrient: 'vertical', overflow: 'hidden' } as object,
});
