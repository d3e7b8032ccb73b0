import { useEffect, useState, type ReactNode } from 'react';
import { View } from 'react-native';
import Animated from 'react-native-reanimated';

const FOLDING = 200;

interface FoldProps {
  open: boolean;
  children: ReactNode;
}

/** What depends on something above it: it unfolds with that, and leaves no room when folded away. */
export function Fold({ open, children }: FoldProps) {
  const [isThere, setThere] = useState(open);
  if (open && !isThere) setThere(true);
  // What is open from the beginning is simply there.
  const [height, setHeight] = useState<number | undefined>(open ? undefined : 0);

  useEffect(() => {
    if (open) return;
    const folded = setTimeout(() => {
      setThere(false);
      setHeight(0);
    }, FOLDING);
    return () => clearTimeout(folded);
  }, [open]);

  if (!isThere) return null;
  return (
    <Animated.View style={[folding, { height: open ? height : 0 }]}>
      <View
        style={{ flexShrink: 0 }}
        // In a browser a page below another one has no size: what was open there is as high as before on the way back.
        onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setHeight(layout.height)}
      >
        {children}
      </View>
    </Animated.View>
  );
}

const folding = { overflow: 'hidden', transitionProperty: 'height', transitionDuration: FOLDING } as const;
