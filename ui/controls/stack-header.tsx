import Ionicons from '@expo/vector-icons/Ionicons';
import { router, type NativeStackHeaderProps } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Pressable } from './pressable';
import { Text } from './text';
import { useStableTopInset } from './use-stable-top-inset';

/** Above every stacked screen: the way back, the title in the middle, the screen's own part at the right. */
export function AppStackHeader({ navigation, route, options, back }: NativeStackHeaderProps) {
  const { t } = useLanguage();
  const { isDark } = useTheme();
  const styles = useStyles();
  const top = useStableTopInset();

  const title = typeof options.headerTitle === 'string' ? options.headerTitle : (options.title ?? route.name);
  const tintColor = isDark ? '#fff' : '#303133';
  const canGoBack = back !== undefined;
  const { backgroundColor } = StyleSheet.flatten(options.headerStyle) ?? {};

  return (
    <View style={[styles.header, backgroundColor !== undefined && { backgroundColor }, { paddingTop: top }]}>
      <View style={styles.row}>
        <View style={styles.side}>
          {options.headerLeft
            ? options.headerLeft({ tintColor, canGoBack, label: options.headerBackTitle ?? back?.title })
            : canGoBack && (
                <Pressable
                  label={t('common.back')}
                  hitSlop={4}
                  style={styles.back}
                  onPress={() => (navigation.canGoBack() ? navigation.goBack() : router.back())}
                >
                  <Ionicons name="chevron-back" size={24} color={tintColor} />
                </Pressable>
              )}
        </View>
        <View style={styles.middle}>
          <Text role="heading" numberOfLines={1} maxFontSizeMultiplier={1.5} style={styles.title}>
            {title}
          </Text>
        </View>
        <View style={[styles.side, styles.right]}>
          {options.headerRight?.({ tintColor: '#1677FF', canGoBack })}
        </View>
      </View>
    </View>
  );
}

const useStyles = makeStyles((_, isDark) => ({
  header: { paddingHorizontal: 16, backgroundColor: isDark ? '#1c1c1e' : '#fff' },
  row: { height: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  side: { minWidth: 40, minHeight: 40, alignItems: 'flex-start', justifyContent: 'center' },
  right: { alignItems: 'flex-end' },
  back: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: isDark ? 'rgba(255,255,255,0.1)' : 'rgba(255,255,255,0.5)',
  },
  middle: { flex: 1, paddingHorizontal: 12, pointerEvents: 'none' },
  title: { fontSize: 18, fontWeight: '600', textAlign: 'center', color: isDark ? '#fff' : '#111827' },
}));
