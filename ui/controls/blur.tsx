import { BlurTargetView, BlurView, type BlurTargetViewProps, type BlurViewProps } from 'expo-blur';
import { useRef, useState, type RefObject } from 'react';
import { Platform, type View } from 'react-native';

/** The view whose content is seen blurred through others. */
export interface BlurTarget {
  targetRef: RefObject<View | null>;
  /** False until that view has been laid out; a phone can't blur it before. A browser can, once the app has started. */
  isReady: boolean;
  markReady: () => void;
}

/** The app's first screen comes sooner when the tab bar follows it; on later ones the bar would vanish for a moment. */
let hasStarted = false;

export function useLocalAndroidBlurTarget(): BlurTarget {
  const targetRef = useRef<View>(null);
  const [isReady, setReady] = useState(Platform.OS === 'web' && hasStarted);
  const markReady = () => {
    hasStarted = true;
    setReady(true);
  };
  return { targetRef, isReady, markReady };
}

export const LocalAndroidBlurTargetView = ({
  target: { targetRef, markReady },
  onLayout,
  ...rest
}: Omit<BlurTargetViewProps, 'ref'> & { target: BlurTarget }) => (
  <BlurTargetView
    {...rest}
    ref={targetRef}
    onLayout={(event) => {
      markReady();
      onLayout?.(event);
    }}
  />
);

/** Frosted glass. Without a target, and on older phones, it is a translucent pane. */
export const LocalAndroidBlurView = ({ target, ...rest }: BlurViewProps & { target?: BlurTarget }) => (
  <BlurView
    {...(target?.isReady && {
      blurMethod: 'dimezisBlurViewSdk31Plus',
      blurTarget: target.targetRef,
      blurReductionFactor: 1.6,
    })}
    {...rest}
  />
);
