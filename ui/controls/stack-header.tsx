import { router, type NativeStackHeaderProps } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { BackButton } from './back-button';
import { useSaidTitle } from './said-title';
import { Text } from './text';
import { useStableTopInset } from './use-stable-top-inset';

/** The header's height below the status bar. */
export const HEADER_ROW = 52;

function widthOfSign(sign: string): number {
  if (sign > '\u2e80') return 18;
  if (/[fijlrtI.,:’'() -]/.test(sign)) return 6.5;
  if (/[mwMW]/.test(sign)) return 16;
  return /\p{Lu}/u.test(sign) ? 12 : 10;
}

/** About as wide as the title stands there. */
const widthOf = (title: string) => [...title].reduce((width, sign) => width + widthOfSign(sign), 0);

/** Above every stacked screen: the way back, the title in the middle, the screen's own part at the right. */
export function AppStackHeader({ navigation, route, options, back }: NativeStackHeaderProps) {
  const { isDark } = useTheme();
  const styles = useStyles();
  const top = useStableTopInset();
  const { left, right } = useSafeAreaInsets();

  const title = typeof options.headerTitle === 'string' ? options.headerTitle : (options.title ?? route.name);
  useSaidTitle(title);
  const tintColor = isDark ? '#fff' : '#303133';
  const canGoBack = back !== undefined;
  const [rightWidth, setRightWidth] = useState(0);
  const window = useWindowDimensions();
  /** Words at the right keep their distance from the title, or both read as one line. */
  const distance = options.headerRight ? 14 : 8;
  /** Between the edges and the way back, and the screen's own part. Where that isn't enough, two smaller lines are. */
  const room = window.width - left - right - 2 * 16 - 40 - Math.max(40, rightWidth) - 2 * distance;
  const isLong = widthOf(title) > room;
  const { backgroundColor } = StyleSheet.flatten(options.headerStyle) ?? {};

  return (
    <View
      style={[
        styles.header,
        backgroundColor !== undefined && { backgroundColor },
        { paddingTop: top, paddingLeft: 16 + left, paddingRight: 16 + right },
      ]}
    >
      <View style={styles.row}>
        {/* As wide as the other side, so that the title stands in the middle; a long title may take that room. */}
        <View style={[styles.side, styles.left, { flexBasis: rightWidth }]}>
          {options.headerLeft
            ? options.headerLeft({ tintColor, canGoBack, label: options.headerBackTitle ?? back?.title })
            : canGoBack && (
                <BackButton onPress={() => (navigation.canGoBack() ? navigation.goBack() : router.back())} />
              )}
        </View>
        <View style={[styles.middle, { paddingHorizontal: distance }]}>
          <Text
            role="heading"
            numberOfLines={isLong ? 2 : 1}
            maxFontSizeMultiplier={isLong ? 1.2 : 1.5}
            style={[styles.title, isLong && styles.long]}
          >
            {title}
          </Text>
        </View>
        <View
          style={[styles.side, styles.right]}
          onLayout={({ nativeEvent }) => setRightWidth(nativeEvent.layout.width)}
        >
          {options.headerRight?.({ tintColor: '#1677FF', canGoBack })}
        </View>
      </View>
    </View>
  );
}

const useStyles = makeStyles((_, isDark) => ({
  header: { backgroundColor: isDark ? '#1c1c1e' : '#fff' },
  row: { height: HEADER_ROW, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  side: { minWidth: 40, minHeight: 40, alignItems: 'flex-start', justifyContent: 'center' },
  /** Gives way alone: a title that lost the smallest part of a pixel would be cut. */
  left: { flexShrink: 1_000_000 },
  right: { alignItems: 'flex-end' },
  middle: { flexGrow: 1, flexShrink: 1, pointerEvents: 'none' },
  title: { fontSize: 18, fontWeight: '600', textAlign: 'center', color: isDark ? '#fff' : '#111827' },
  long: { fontSize: 15, lineHeight: 19 },
}));
