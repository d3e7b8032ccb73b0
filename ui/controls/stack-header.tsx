import { router, type NativeStackHeaderProps } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { BackButton } from './back-button';
import { Text } from './text';
import { useStableTopInset } from './use-stable-top-inset';

/** The header's height below the status bar. */
export const HEADER_ROW = 52;

/** A title of the server's may need two smaller lines. Signs of East Asia are twice as wide as letters. */
const isLong = (title: string) => [...title].reduce((width, sign) => width + (sign > '\u2e80' ? 2 : 1), 0) > 28;

/** Above every stacked screen: the way back, the title in the middle, the screen's own part at the right. */
export function AppStackHeader({ navigation, route, options, back }: NativeStackHeaderProps) {
  const { isDark } = useTheme();
  const styles = useStyles();
  const top = useStableTopInset();

  const title = typeof options.headerTitle === 'string' ? options.headerTitle : (options.title ?? route.name);
  const tintColor = isDark ? '#fff' : '#303133';
  const canGoBack = back !== undefined;
  const [rightWidth, setRightWidth] = useState(0);
  const { backgroundColor } = StyleSheet.flatten(options.headerStyle) ?? {};

  return (
    <View style={[styles.header, backgroundColor !== undefined && { backgroundColor }, { paddingTop: top }]}>
      <View style={styles.row}>
        {/* As wide as the other side, so that the title stands in the middle; a long title may take that room. */}
        <View style={[styles.side, styles.left, { flexBasis: rightWidth }]}>
          {options.headerLeft
            ? options.headerLeft({ tintColor, canGoBack, label: options.headerBackTitle ?? back?.title })
            : canGoBack && (
                <BackButton onPress={() => (navigation.canGoBack() ? navigation.goBack() : router.back())} />
              )}
        </View>
        <View style={styles.middle}>
          <Text
            role="heading"
            numberOfLines={isLong(title) ? 2 : 1}
            maxFontSizeMultiplier={isLong(title) ? 1.2 : 1.5}
            style={[styles.title, isLong(title) && styles.long]}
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
  header: { paddingHorizontal: 16, backgroundColor: isDark ? '#1c1c1e' : '#fff' },
  row: { height: HEADER_ROW, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  side: { minWidth: 40, minHeight: 40, alignItems: 'flex-start', justifyContent: 'center' },
  /** Gives way alone: a title that lost the smallest part of a pixel would be cut. */
  left: { flexShrink: 1_000_000 },
  right: { alignItems: 'flex-end' },
  middle: { flexGrow: 1, flexShrink: 1, paddingHorizontal: 8, pointerEvents: 'none' },
  title: { fontSize: 18, fontWeight: '600', textAlign: 'center', color: isDark ? '#fff' : '#111827' },
  long: { fontSize: 15, lineHeight: 19 },
}));
