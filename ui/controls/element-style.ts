import type { CSSProperties } from 'react';
import { StyleSheet, type StyleProp } from 'react-native';

/** React Native's styles as those of an element. */
export const resolveStyle = StyleSheet as unknown as (styles: StyleProp<object>) => [className: string, style?: CSSProperties];

/** Styles that only a browser knows. Those of a name ending in "$raw" are a class of their own, which all others win over. */
export const sheet = <Name extends string>(styles: Record<Name, object>) =>
  StyleSheet.create(styles as Record<string, object>) as Record<Name, object>;
