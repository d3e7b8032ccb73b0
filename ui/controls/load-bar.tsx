import { useEffect, useState, type RefObject } from 'react';
import { StyleSheet, View } from 'react-native';
import { createLoadProgress, type Bar } from './load-progress';
import type { AppWebViewHandle, AppWebViewProps } from './web-view-props';

type BarOptions = Pick<
  AppWebViewProps,
  'showTopProgress' | 'progressBarColor' | 'progressTrackColor' | 'progressBarHeight' | 'progressContainerStyle'
>;

/** The thin bar along the top edge of a page, and the follower that moves it. */
export function useLoadBar(
  webView: RefObject<AppWebViewHandle | null>,
  {
    showTopProgress = true,
    progressBarColor = '#1677FF',
    progressTrackColor = 'rgba(22, 119, 255, 0.14)',
    progressBarHeight = 2,
    progressContainerStyle,
  }: BarOptions,
) {
  const [{ progress, isShown }, show] = useState<Bar>({ progress: 0, isShown: true });
  const [follower] = useState(() =>
    createLoadProgress(show, (script) => webView.current?.injectJavaScript(script)),
  );
  useEffect(() => follower.stop, [follower, showTopProgress]);

  const bar = showTopProgress && isShown && (
    <View
      style={[styles.track, { height: progressBarHeight, backgroundColor: progressTrackColor }, progressContainerStyle]}
    >
      <View
        style={[
          styles.bar,
          { width: `${Math.max(2, Math.floor(progress * 100))}%`, backgroundColor: progressBarColor },
        ]}
      />
    </View>
  );
  return { bar, follower: showTopProgress ? follower : undefined };
}

const styles = StyleSheet.create({
  track: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1, pointerEvents: 'none' },
  bar: { height: '100%', borderRadius: 999 },
});
