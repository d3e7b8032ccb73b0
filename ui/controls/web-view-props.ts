import { useState, type Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { WebViewProps } from 'react-native-webview';

export interface AppWebViewProps extends Omit<WebViewProps, 'ref'> {
  ref?: Ref<AppWebViewHandle>;
  /** The bar along the top edge, on unless it is turned off. */
  showTopProgress?: boolean;
  progressBarColor?: string;
  progressTrackColor?: string;
  progressBarHeight?: number;
  progressContainerStyle?: StyleProp<ViewStyle>;
  /** Receives the phone's own view, for native modules that work in it. */
  onNativeViewRef?: (view: unknown) => void;
}

export interface AppWebViewHandle {
  injectJavaScript(script: string): void;
  reload(): void;
  goBack(): void;
  goForward(): void;
  /** For tools that the server brings along, which know it from the phone's web view. */
  stopLoading(): void;
}

type Source = AppWebViewProps['source'];

export function getSourceStableKey(source: Source): string {
  if (!source) return '';
  try {
    return JSON.stringify(source);
  } catch {
    return String(source);
  }
}

/** The same record until its content changes: a new but equal one must not load the page again. */
export function useStableSource(source: Source): Source {
  const [held, hold] = useState(source);
  if (getSourceStableKey(held) === getSourceStableKey(source)) return held;
  hold(source);
  return source;
}
