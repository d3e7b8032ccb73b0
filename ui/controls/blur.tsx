import { BlurTargetView, BlurView, type BlurTargetViewProps, type BlurViewProps } from 'expo-blur';
import { useRef, useState, type RefObject } from 'react';
import type { View } from 'react-native';

/** The view whose content is seen blurred through others. */
export interface BlurTarget {
  targetRef: RefObject<View | null>;
  /** False until that view has been laid out; a phone can't blur it before. */
  isReady: boolean;
  markReady: () => void;
}

export function useLocalAndroidBlurTarget(): BlurTarget {
  const targetRef = useRef<View>(null);
  const [isReady, setReady] = useState(false);
  return { targetRef, isReady, markReady: () => setReady(true) };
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
