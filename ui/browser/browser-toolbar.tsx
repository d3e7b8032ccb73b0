import type { ReactNode } from 'react';
import { Platform, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icon, type IconName } from '@/ui/controls/icon';
import { useKeyboardRoom } from '@/ui/controls/keyboard-style';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { TourElement } from '@/ui/shell/tour-guide';
import { changeZoom, toggleView, type Browser } from '@/utils/browser/browser';
import { useLandscapeToggle } from '@/utils/browser/use-landscape-toggle';
import { useStoreValue } from '@/utils/shell/store';

interface BrowserToolbarProps {
  browser: Browser;
  /** False while there is no page to work with. */
  hasPage?: boolean;
  /** The screen's own tools, `BrowserTool`s, after the zoom. */
  children?: ReactNode;
}

/** Below a page inside the app: what a browser has, and what helps with pages made for a desktop. */
export function BrowserToolbar({ browser, hasPage = true, children }: BrowserToolbarProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  /** The page shrinks with it, so that it brings the field in which one types into sight. */
  const keyboard = useKeyboardRoom();
  const compact = useWindowDimensions().width < 500;
  const { isLandscape, toggleLandscape } = useLandscapeToggle();
  const { name, state, webView } = browser;
  const canGoBack = useStoreValue(state, (now) => now.canGoBack);
  const canGoForward = useStoreValue(state, (now) => now.canGoForward);
  const zoomPercent = useStoreValue(state, (now) => now.zoomPercent);
  const mobileView = useStoreValue(state, (now) => now.mobileView);

  return (
    <View role="toolbar" style={[styles.bar, { paddingBottom: insets.bottom, marginBottom: keyboard }]}>
      <BrowserTool
        label={t('common.back')}
        icon="arrow-back"
        disabled={!canGoBack}
        onPress={() => webView.current?.goBack()}
      />
      <BrowserTool
        label={t('webView.forward')}
        icon="arrow-forward"
        disabled={!canGoForward}
        onPress={() => webView.current?.goForward()}
      />
      <TourElement elementId={`${name}_navigation`} fill>
        <BrowserTool
          label={t('webView.reload')}
          icon="refresh"
          disabled={!hasPage}
          onPress={() => webView.current?.reload()}
        />
      </TourElement>
      <View style={styles.divider} />
      <TourElement elementId={`${name}_zoom`} style={styles.zoom}>
        <View style={styles.zoom}>
          <BrowserTool
            label={t('webView.zoomOut')}
            icon="remove"
            disabled={!hasPage}
            onPress={() => changeZoom(browser, -10)}
          />
          <BrowserTool
            label={`${zoomPercent}%`}
            text={`${zoomPercent}%`}
            disabled={!hasPage}
            onPress={() => state.set({ zoomPercent: 100 })}
          />
          <BrowserTool
            label={t('webView.zoomIn')}
            icon="add"
            disabled={!hasPage}
            onPress={() => changeZoom(browser, 10)}
          />
        </View>
      </TourElement>
      <View style={styles.divider} />
      {children}
      <TourElement elementId={`${name}_display`} fill>
        <BrowserTool
          label={t(mobileView ? 'schedule.import.mobileView' : 'schedule.import.desktopView')}
          icon={mobileView ? 'desktop-outline' : 'phone-portrait-outline'}
          text={compact ? undefined : t(mobileView ? 'schedule.import.mobileView' : 'schedule.import.desktopView')}
          disabled={!hasPage}
          onPress={() => toggleView(browser)}
        />
      </TourElement>
      {/* A browser window can't be turned. */}
      {Platform.OS !== 'web' && (
        <BrowserTool
          label={t(isLandscape ? 'schedule.import.restorePortrait' : 'schedule.import.forceLandscape')}
          icon={isLandscape ? 'phone-portrait-outline' : 'phone-landscape-outline'}
          onPress={() => void toggleLandscape()}
        />
      )}
    </View>
  );
}

interface BrowserToolProps {
  label: string;
  icon?: IconName;
  /** Stands in the icon's place where there is room for it. */
  text?: string;
  disabled?: boolean;
  onPress: () => void;
}

export function BrowserTool({ label, icon, text, disabled = false, onPress }: BrowserToolProps) {
  const styles = useStyles();
  return (
    <Pressable label={label} disabled={disabled} style={[styles.tool, disabled && styles.disabled]} onPress={onPress}>
      {text ? (
        <Text style={styles.text} numberOfLines={1} maxFontSizeMultiplier={1.2}>
          {text}
        </Text>
      ) : (
        icon && <Icon name={icon} size={22} color="text" />
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: theme.card,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: theme.border,
  },
  tool: { flex: 1, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.35 },
  text: { fontSize: 13, lineHeight: 18, fontWeight: '500', fontVariant: ['tabular-nums'] },
  zoom: { flex: 3, flexDirection: 'row' },
  divider: { width: StyleSheet.hairlineWidth, height: 20, backgroundColor: theme.border },
}));
