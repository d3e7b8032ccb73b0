import { Image } from 'expo-image';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';
import { Pressable } from '@/ui/controls/pressable';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useIsSeen } from '@/utils/shell/use-is-foreground';

const PAUSE = 3000;

/** Below the pictures, for their shadow. */
const ROOM = 24;

interface PictureCarouselProps {
  pictures: string[];
  width: number;
  height: number;
  /** A picture can't be had. */
  onGone: (picture: string) => void;
}

/** One picture at a time, whole. It goes on by itself while it is seen, unless a finger holds it or motion is reduced. */
export function PictureCarousel({ pictures, width, height, onGone }: PictureCarouselProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const scroller = useRef<ScrollView>(null);
  const isHeld = useRef(false);
  const [index, setIndex] = useState(0);
  const [taps, setTaps] = useState(0);
  const isSeen = useIsSeen();
  const prefersStill = useReducedMotion();
  const count = pictures.length;
  const moves = count > 1 && isSeen && !prefersStill;

  // The dots follow where the pictures are, whoever moves them.
  const showNext = () => scroller.current?.scrollTo({ x: ((index + 1) % count) * width, animated: !prefersStill });

  const goOn = useEffectEvent(() => {
    if (!isHeld.current) showNext();
  });
  useEffect(() => {
    if (!moves) return;
    const timer = setInterval(goOn, PAUSE);
    return () => clearInterval(timer);
    // After a tap the next picture has its whole time, too.
  }, [moves, count, width, taps]);

  return (
    <View style={{ width, height: height + ROOM }}>
      <ScrollView
        ref={scroller}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={64}
        onTouchStart={() => (isHeld.current = true)}
        onTouchEnd={() => (isHeld.current = false)}
        onTouchCancel={() => (isHeld.current = false)}
        // On a phone, a touch that begins to drag counts as cancelled.
        onScrollBeginDrag={() => (isHeld.current = true)}
        onScrollEndDrag={() => (isHeld.current = false)}
        onScroll={({ nativeEvent: { contentOffset } }) =>
          setIndex(Math.min(count - 1, Math.max(0, Math.round(contentOffset.x / width))))
        }
      >
        {pictures.map((picture) => (
          <WholePicture key={picture} picture={picture} width={width} height={height} onGone={() => onGone(picture)} />
        ))}
      </ScrollView>
      {count > 1 && (
        <Pressable
          label={`${t('schedule.skinStore.previewImagesLabel')} ${index + 1} / ${count}`}
          onPress={() => {
            showNext();
            setTaps(taps + 1);
          }}
          style={styles.next}
        >
          <View style={styles.dots}>
            {pictures.map((picture, at) => (
              <View key={picture} style={[styles.dot, at === index && styles.current]} />
            ))}
          </View>
        </Pressable>
      )}
    </View>
  );
}

interface WholePictureProps extends Pick<PictureCarouselProps, 'width' | 'height'> {
  picture: string;
  onGone: () => void;
}

/** Its corners and its shadow are those of the picture, whatever its shape. */
function WholePicture({ picture, width, height, onGone }: WholePictureProps) {
  const styles = useStyles();
  const [ratio, setRatio] = useState<number>();
  const shown = ratio && { width: Math.min(width - 32, height * ratio), aspectRatio: ratio };
  return (
    <View style={[styles.page, { width, height: height + ROOM }]}>
      <View style={[styles.frame, shown || { width, height }, ratio !== undefined && styles.lifted]}>
        <Image
          source={picture}
          style={styles.picture}
          contentFit="contain"
          cachePolicy="memory-disk"
          onLoad={({ source }) => setRatio(source.width / source.height)}
          onError={onGone}
        />
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  page: { alignItems: 'center' },
  frame: { borderRadius: 16 },
  lifted: { boxShadow: isDark ? undefined : '0 6px 24px rgba(15, 23, 42, 0.16)' },
  picture: { width: '100%', height: '100%', borderRadius: 16, overflow: 'hidden' },
  next: { position: 'absolute', bottom: ROOM - 12, alignSelf: 'center', minWidth: 44, height: 44, justifyContent: 'center' },
  dots: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    height: 14,
    paddingHorizontal: 6,
    borderRadius: 7,
    backgroundColor: theme.card,
  },
  dot: { width: 5, height: 5, borderRadius: 2.5, backgroundColor: theme.textHint },
  current: { width: 8, height: 8, borderRadius: 4, backgroundColor: theme.brand },
}));
