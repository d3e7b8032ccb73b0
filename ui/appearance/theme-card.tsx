import { Image } from 'expo-image';
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ThemeItem } from '@/api/themes';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { getCardBackground, picturesOf, textsOf } from '@/utils/appearance/theme-look';
import { ThemeVisualPreview } from './theme-visual-preview';

interface ThemeCardProps {
  theme: ThemeItem;
  width: number;
  onOpen: (theme: ThemeItem) => void;
}

/** How high a card's picture is for its width. */
const TALL = 1.22;
const TEXTS = 68;

export const cardHeight = (width: number) => Math.round(width * TALL) + TEXTS;

/** A skin in the store. It draws itself anew only when something of its own has changed. */
export const ThemeCard = memo(function ThemeCard({ theme, width, onOpen }: ThemeCardProps) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const [isGone, setIsGone] = useState(false);
  const pictures = isGone ? [] : picturesOf(theme);
  const ground = pictures.length > 0 ? theme.config?.tableBackgroundColor : getCardBackground(theme.config);
  const { name, description, tags } = textsOf(theme, currentLanguage);
  const line = description || tags.join(', ') || t('schedule.skinStore.noDescription');

  return (
    <Pressable label={`${name}, ${line}`} onPress={() => onOpen(theme)} style={[styles.card, { width, height: cardHeight(width) }]}>
      <View style={[styles.picture, { height: Math.round(width * TALL) }, !!ground && { backgroundColor: ground }]}>
        {pictures.length > 0 ? (
          <Image
            accessibilityLabel=""
            source={pictures[0]}
            style={StyleSheet.absoluteFill}
            contentFit="cover"
            contentPosition="top"
            transition={120}
            cachePolicy="memory-disk"
            recyclingKey={theme._id}
            onError={() => setIsGone(true)}
          />
        ) : (
          <ThemeVisualPreview config={theme.config} variant="store" />
        )}
        {pictures.length > 1 && (
          <View style={styles.count}>
            <Icon name="images" size={13} color="#ffffff" />
            <Text style={styles.number}>{pictures.length}</Text>
          </View>
        )}
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.name}>
          {name}
        </Text>
        <Text numberOfLines={1} maxFontSizeMultiplier={1.2} variant="secondary" style={styles.line}>
          {line}
        </Text>
      </View>
    </Pressable>
  );
});

const useStyles = makeStyles((theme, isDark) => ({
  card: {
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: theme.card,
    boxShadow: isDark ? undefined : '0 1px 4px rgba(15, 23, 42, 0.06)',
  },
  /**
   * A picture fades in on its skin's own colour, if it has one, and never on white. The card around it is pressed: a press
   * would be lost with a picture that gives way to the drawing meanwhile.
   */
  picture: { backgroundColor: theme.fill, pointerEvents: 'none' },
  count: {
    position: 'absolute',
    right: 8,
    bottom: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    height: 22,
    paddingHorizontal: 8,
    borderRadius: 11,
    backgroundColor: 'rgba(15, 23, 42, 0.62)',
  },
  number: { fontSize: 12, lineHeight: 16, color: '#ffffff' },
  texts: { height: TEXTS, justifyContent: 'center', gap: 2, paddingHorizontal: 12 },
  name: { fontSize: 15, lineHeight: 21, fontWeight: '600' },
  line: { fontSize: 13, lineHeight: 18 },
}));
