import { Image } from 'expo-image';
import { useEffect, useRef, useState } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';
import Animated, { LinearTransition } from 'react-native-reanimated';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

/** Browsers don't tell when a scroll has come to rest; a page that stands still for so long counts as at rest. */
const REST_DELAY = 100;

/** A card of the page is never wider than this. */
const WIDEST = 688;

/** The first pages of a document, one beside the other. */
export function PreviewPages({ pictures }: { pictures: string[] }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const likely = Math.min(useWindowDimensions().width - 32, WIDEST);
  /** A browser's scroll bar takes some of the window. A page wider than this card would stop on the way to the next. */
  const [measured, setMeasured] = useState<number>();
  const width = measured ?? likely;
  const [page, setPage] = useState(0);
  const moving = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(moving.current), []);

  function follow(offset: number) {
    clearTimeout(moving.current);
    moving.current = setTimeout(() => setPage(Math.round(offset / width)), REST_DELAY);
  }

  return (
    <View style={styles.card} onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setMeasured(layout.width)}>
      <Text variant="heading" role="heading" style={styles.title}>
        {t('documents.previewImages')}
      </Text>
      {pictures.length === 1 ? (
        <PreviewImage uri={pictures[0]} width={width} label={t('documents.preview')} />
      ) : (
        <>
          <ScrollView
            horizontal
            pagingEnabled
            showsHorizontalScrollIndicator={false}
            scrollEventThrottle={32}
            onScroll={({ nativeEvent }) => follow(nativeEvent.contentOffset.x)}
            // With the focus, the arrow keys turn the pages.
            tabIndex={0}
            aria-label={t('documents.previewImages')}
          >
            {pictures.map((uri, place) => (
              <PreviewImage key={uri} uri={uri} width={width} label={`${t('documents.preview')} ${place + 1}/${pictures.length}`} />
            ))}
          </ScrollView>
          <View style={styles.foot}>
            <View aria-hidden style={styles.dots}>
              {pictures.map((uri, place) => (
                <Animated.View key={uri} layout={LinearTransition.duration(200)} style={[styles.dot, place === page && styles.current]} />
              ))}
            </View>
            <Text style={styles.counter}>{`${page + 1}/${pictures.length}`}</Text>
          </View>
        </>
      )}
    </View>
  );
}

function PreviewImage({ uri, width, label }: { uri: string; width: number; label: string }) {
  const styles = useStyles();
  return (
    <View style={[styles.page, { width, height: width * 1.3 }]}>
      <Image source={uri} contentFit="contain" accessibilityLabel={label} alt={label} style={styles.picture} />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { overflow: 'hidden', borderRadius: 16, backgroundColor: theme.card },
  title: { paddingHorizontal: 16, paddingTop: 14, paddingBottom: 10 },
  page: { backgroundColor: theme.fill },
  picture: { flex: 1 },
  foot: { minHeight: 40, justifyContent: 'center' },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 6 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: theme.border },
  current: { width: 18, backgroundColor: theme.brand },
  counter: { position: 'absolute', right: 16, fontSize: 13, lineHeight: 18, color: theme.textSecondary, fontVariant: ['tabular-nums'] },
}));
