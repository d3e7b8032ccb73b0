import { useEffect, useEffectEvent, useState } from 'react';
import { Modal, useWindowDimensions, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { Button } from '@/ui/controls/button';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useIsDialogOpen } from '@/utils/dialogs';
import { placeCard, type Frame } from './place-card';
import { useStepName } from './screen-name';
import type { TourStep } from './tours';

interface SpotlightProps {
  steps: TourStep[];
  locate: (elementId: string) => Promise<Frame | undefined>;
  /** Skipped or done. */
  onStop: () => void;
}

/** Dims the screen around one element at a time, with a card beside it. */
export function Spotlight({ steps, locate, onStop }: SpotlightProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const screen = useWindowDimensions();
  const [at, setAt] = useState(0);
  const [found, setFound] = useState<{ step: TourStep; target?: Frame }>();
  const [cardHeight, setCardHeight] = useState(0);
  const step = steps[at];
  useStepName(t(step.titleKey));
  /** It waits behind a message: the student may have to choose a school first. */
  const isCovered = useIsDialogOpen();

  // The page below may still move: a notice appears, a picture loads.
  const follow = useEffectEvent(async () => {
    const target = await locate(step.elementId);
    setFound((last) => (last?.step === step && same(last.target, target) ? last : { step, target }));
  });
  useEffect(() => {
    const timer = setInterval(follow, 100);
    return () => clearInterval(timer);
  }, []);

  if (!found || isCovered) return null;
  const { target } = found;
  const card = { width: Math.min(screen.width - 32, 340), height: cardHeight };
  const middle = { x: screen.width / 2, y: (screen.height - cardHeight) / 2 - 8, width: 0, height: 0 };
  const place = placeCard(target ?? middle, card, screen, step.position);
  const reach = screen.width + screen.height;

  return (
    <Modal transparent statusBarTranslucent navigationBarTranslucent onRequestClose={onStop}>
      <View style={styles.screen}>
        {target ? (
          <View
            style={[
              styles.around,
              {
                left: target.x - reach,
                top: target.y - reach,
                width: target.width + 2 * reach,
                height: target.height + 2 * reach,
                borderWidth: reach,
                borderRadius: reach + 8,
              },
            ]}
          >
            <View style={styles.ring} />
          </View>
        ) : (
          <View style={styles.dim} />
        )}
        <Animated.View
          key={at}
          // The keyboard and the screen reader begin at the card, not at its way out.
          tabIndex={-1}
          role="dialog"
          aria-label={t(step.titleKey)}
          entering={FadeIn.delay(180).duration(90)}
          onLayout={(event) => setCardHeight(event.nativeEvent.layout.height)}
          style={[styles.card, { left: place.left, top: place.top, width: card.width }]}
        >
          {target && place.arrow && (
            <View
              style={[
                styles.arrow,
                { left: place.arrow.left - 5 },
                place.arrow.side === 'bottom' ? { top: -5 } : { bottom: -5 },
              ]}
            />
          )}
          <View style={styles.row}>
            <View style={styles.count}>
              <Icon name="bulb-outline" size={18} color="brand" />
              <Text variant="secondary">{`${at + 1} / ${steps.length}`}</Text>
            </View>
            <Pressable label={t('common.skip')} style={styles.skip} onPress={onStop}>
              <Text variant="secondary">{t('common.skip')}</Text>
            </Pressable>
          </View>
          <Text variant="heading" role="heading">
            {t(step.titleKey)}
          </Text>
          <Text variant="secondary" style={styles.text}>
            {t(step.contentKey)}
          </Text>
          <View style={styles.dots}>
            {steps.map(({ elementId }, index) => (
              <View
                key={elementId}
                style={[styles.dot, index < at && styles.seenDot, index === at && styles.currentDot]}
              />
            ))}
          </View>
          <View style={styles.row}>
            {at > 0 ? (
              <Button
                title={t('common.previous')}
                variant="ghost"
                size="small"
                icon="chevron-back"
                style={styles.previous}
                onPress={() => setAt(at - 1)}
              />
            ) : (
              <View />
            )}
            {at < steps.length - 1 ? (
              <Button
                title={t('common.next')}
                size="small"
                icon="chevron-forward"
                style={styles.iconLast}
                onPress={() => setAt(at + 1)}
              />
            ) : (
              <Button title={t('common.done')} size="small" icon="checkmark" onPress={onStop} />
            )}
          </View>
        </Animated.View>
      </View>
    </Modal>
  );
}

const same = (one?: Frame, other?: Frame) =>
  one?.x === other?.x && one?.y === other?.y && one?.width === other?.width && one?.height === other?.height;

const DIMMED = 'rgba(0, 0, 0, 0.5)';

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1, overflow: 'hidden' },
  dim: { position: 'absolute', inset: 0, backgroundColor: DIMMED },
  /** A frame so thick that it covers the screen around its round opening. */
  around: { position: 'absolute', borderColor: DIMMED },
  /** In the dark theme the dimmed screen differs little from the opening. */
  ring: { flex: 1, borderRadius: 8, borderWidth: 2, borderColor: theme.brand },
  card: {
    position: 'absolute',
    paddingHorizontal: 16,
    paddingBottom: 16,
    borderRadius: 16,
    backgroundColor: theme.card,
    outlineWidth: 0,
  },
  /** A square on its point: 14 wide, its half stands out. */
  arrow: {
    position: 'absolute',
    width: 10,
    height: 10,
    backgroundColor: theme.card,
    transform: [{ rotate: '45deg' }],
  },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  count: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  skip: { minHeight: 44, minWidth: 44, alignItems: 'flex-end', justifyContent: 'center' },
  text: { marginTop: 4 },
  dots: { flexDirection: 'row', gap: 6, paddingVertical: 16 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: theme.border },
  seenDot: { backgroundColor: '#8ebdff' },
  currentDot: { width: 18, backgroundColor: theme.brand },
  /** Its text begins where the card's texts do. */
  previous: { marginLeft: -14 },
  iconLast: { flexDirection: 'row-reverse' },
}));
