import { Stack } from 'expo-router';
import type { ReactNode } from 'react';
import { RefreshControl, ScrollView, View, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { Empty } from './empty';
import { Loading } from './loading';

/** What a load tells its screen; `useLoad` answers with one. */
export interface ScreenLoad {
  data?: unknown;
  loading: boolean;
  error?: unknown;
  reload: () => unknown;
}

export interface ScreenProps {
  /** Stands in the header of the stack. */
  title?: string;
  /** Parts of the header's right side. */
  headerRight?: () => ReactNode;
  /** Until there is data, its waiting or its failure stands in place of the children. */
  state?: ScreenLoad;
  onRefresh?: () => void;
  refreshing?: boolean;
  /** False for a screen whose content scrolls by itself. */
  scroll?: boolean;
  /** Stays at the bottom, below the scrolling content. */
  footer?: ReactNode;
  children?: ReactNode;
  contentStyle?: StyleProp<ViewStyle>;
}

/** The plain page of a stacked screen: background, padding, safe edges. */
export function Screen({
  title,
  headerRight,
  state,
  onRefresh,
  refreshing = false,
  scroll = true,
  footer,
  children,
  contentStyle,
}: ScreenProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const bottom = footer ? 16 : insets.bottom + 24;

  const missing = state && state.data == null;
  const content = !missing ? (
    children
  ) : state.loading ? (
    <Loading />
  ) : state.error ? (
    <Empty
      icon="cloud-offline-outline"
      text={t('common.loadFailed')}
      hint={state.error instanceof Error ? state.error.message : undefined}
      action={{ title: t('common.retry'), onPress: () => void state.reload() }}
    />
  ) : (
    children
  );

  return (
    <View style={styles.screen}>
      {(title !== undefined || headerRight) && <Stack.Screen options={{ title, headerRight }} />}
      {scroll ? (
        <ScrollView
          style={styles.scroll}
          contentContainerStyle={[styles.content, { paddingBottom: bottom }, contentStyle]}
          keyboardShouldPersistTaps="handled"
          refreshControl={onRefresh && <RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
        >
          {content}
        </ScrollView>
      ) : (
        <View style={[styles.scroll, contentStyle]}>{content}</View>
      )}
      {footer && <View style={[styles.footer, { paddingBottom: Math.max(insets.bottom, 16) }]}>{footer}</View>}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1, backgroundColor: theme.background },
  scroll: { flex: 1 },
  content: { flexGrow: 1, padding: 16, gap: 12, width: '100%', maxWidth: 720, alignSelf: 'center' },
  footer: {
    paddingHorizontal: 16,
    paddingTop: 12,
    gap: 12,
    backgroundColor: theme.card,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
}));
