import { Stack } from 'expo-router';
import type { ReactNode, Ref } from 'react';
import { ScrollView, View, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { makeStyles } from '@/ui/providers/styles';
import { useKeyboardRoom } from './keyboard-style';
import { LoadHint } from './load-hint';
import { PullToRefresh } from './pull-to-refresh';
import { SaveAction, type SaveActionProps } from './save-action';
import { SoftGround } from './soft-ground';
import { HEADER_ROW } from './stack-header';
import { STILL, StillContext } from './still';
import { useStableTopInset } from './use-stable-top-inset';

/** What a load tells its screen; `useLoad` and `usePagedList` answer with one. */
export interface ScreenLoad {
  data?: unknown;
  loading: boolean;
  error?: unknown;
  /** It needs an account, and nobody is signed in. */
  guest?: boolean;
  reload: () => unknown;
}

export interface ScreenProps {
  /** Stands in the header of the stack. */
  title?: string;
  /** Parts of the header's right side. */
  headerRight?: () => ReactNode;
  /** Saves the form on this page, which stands still meanwhile; takes the place of `headerRight`. */
  save?: SaveActionProps;
  /** What stands on it is being saved, by a button of its own. */
  still?: boolean;
  /** Until there is data, its waiting, its failure or the way to sign in stands in place of the children. */
  state?: ScreenLoad;
  /** Pulling the page down loads it anew; `state` or the promise says how long that takes. */
  onRefresh?: () => unknown;
  /** False for a screen whose content scrolls by itself. */
  scroll?: boolean;
  /** Lies on a pale gradient with two clouds, the header too. */
  soft?: boolean;
  /** Stays at the bottom, below the scrolling content. */
  footer?: ReactNode;
  /** To scroll to a part of the content. */
  scrollRef?: Ref<ScrollView>;
  children?: ReactNode;
  contentStyle?: StyleProp<ViewStyle>;
}

/** For a header that lies on the page's own ground. */
export const WITHOUT_GROUND = { headerTransparent: true, headerStyle: { backgroundColor: 'transparent' } } as const;

/** The plain page of a stacked screen: background, padding, safe edges. */
export function Screen({
  title,
  save,
  still = false,
  headerRight,
  state,
  onRefresh,
  scroll = true,
  soft = false,
  footer,
  scrollRef,
  children,
  contentStyle,
}: ScreenProps) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const headerHeight = useStableTopInset() + HEADER_ROW;
  const bottom = footer ? 16 : insets.bottom + 24;
  const keyboard = useKeyboardRoom();

  const isStill = still || !!save?.saving;
  const right = headerRight ?? (save && (() => <SaveAction {...save} />));
  const isMissing = state?.data == null && (state?.loading || state?.guest || state?.error);
  const content = isMissing ? <LoadHint state={state} /> : <StillContext value={isStill}>{children}</StillContext>;

  return (
    <View style={[styles.screen, { paddingTop: soft ? headerHeight : 0, paddingBottom: keyboard }]}>
      {(title !== undefined || right) && (
        <Stack.Screen options={{ title, headerRight: right, ...(soft && WITHOUT_GROUND) }} />
      )}
      {soft && <SoftGround />}
      {scroll ? (
        <ScrollView
          ref={scrollRef}
          style={styles.scroll}
          contentContainerStyle={[styles.content, { paddingBottom: bottom }, isStill && STILL, contentStyle]}
          keyboardShouldPersistTaps="handled"
          refreshControl={onRefresh && <PullToRefresh loading={state?.loading} onRefresh={onRefresh} />}
        >
          {content}
        </ScrollView>
      ) : (
        <View style={[styles.scroll, isStill && STILL, contentStyle]}>{content}</View>
      )}
      {footer && <View style={[styles.footer, { paddingBottom: insets.bottom + 16 }]}>{footer}</View>}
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
