import Ionicons from '@expo/vector-icons/Ionicons';
import { Platform, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { IconName } from '@/ui/controls/button';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { TourElement } from '@/ui/shell/tour-guide';
import { changeZoom, toggleView } from '@/utils/import/browsing';
import { handleUrlInput } from '@/utils/import/school';
import type { WebImport } from '@/utils/import/web-import';
import { useLandscapeToggle } from '@/utils/shell/use-landscape-toggle';

/** Below the school's page: what a browser has, and what helps with pages made for a desktop. */
export function ImportToolbar({ screen }: { screen: WebImport }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const compact = useWindowDimensions().width < 500;
  const { isLandscape, toggleLandscape } = useLandscapeToggle();
  const { state, page } = screen;
  const canGoBack = state.useValue((now) => now.canGoBack);
  const canGoForward = state.useValue((now) => now.canGoForward);
  const zoomPercent = state.useValue((now) => now.zoomPercent);
  const mobileView = state.useValue((now) => now.mobileView);
  const hasPage = state.useValue(({ place }) => place.at === 'page');
  const webView = page.webView;

  return (
    <View role="toolbar" style={[styles.bar, { paddingBottom: insets.bottom }]}>
      <Tool
        label={t('common.back')}
        icon="arrow-back"
        disabled={!canGoBack}
        onPress={() => webView.current?.goBack()}
      />
      <Tool
        label={t('webView.forward')}
        icon="arrow-forward"
        disabled={!canGoForward}
        onPress={() => webView.current?.goForward()}
      />
      <TourElement elementId="schedule_import_navigation" fill>
        <Tool label={t('webView.reload')} icon="refresh" disabled={!hasPage} onPress={() => webView.current?.reload()} />
      </TourElement>
      <View style={styles.divider} />
      <TourElement elementId="schedule_import_zoom" style={styles.zoom}>
        <View style={styles.zoom}>
          <Tool label={t('webView.zoomOut')} icon="remove" disabled={!hasPage} onPress={() => changeZoom(screen, -10)} />
          <Tool
            label={`${zoomPercent}%`}
            text={`${zoomPercent}%`}
            disabled={!hasPage}
            onPress={() => state.set({ zoomPercent: 100 })}
          />
          <Tool label={t('webView.zoomIn')} icon="add" disabled={!hasPage} onPress={() => changeZoom(screen, 10)} />
        </View>
      </TourElement>
      <View style={styles.divider} />
      <TourElement elementId="schedule_import_url" fill>
        <Tool
          label={t('schedule.import.enterUrl')}
          icon="link"
          text={compact ? undefined : t('schedule.import.enterUrl')}
          onPress={() => handleUrlInput(screen)}
        />
      </TourElement>
      <TourElement elementId="schedule_import_display" fill>
        <Tool
          label={t(mobileView ? 'schedule.import.mobileView' : 'schedule.import.desktopView')}
          icon={mobileView ? 'desktop-outline' : 'phone-portrait-outline'}
          text={compact ? undefined : t(mobileView ? 'schedule.import.mobileView' : 'schedule.import.desktopView')}
          disabled={!hasPage}
          onPress={() => toggleView(screen)}
        />
      </TourElement>
      {/* A browser window can't be turned. */}
      {Platform.OS !== 'web' && (
        <Tool
          label={t(isLandscape ? 'schedule.import.restorePortrait' : 'schedule.import.forceLandscape')}
          icon={isLandscape ? 'phone-portrait-outline' : 'phone-landscape-outline'}
          onPress={() => void toggleLandscape()}
        />
      )}
    </View>
  );
}

interface ToolProps {
  label: string;
  icon?: IconName;
  /** Stands in the icon's place. */
  text?: string;
  disabled?: boolean;
  onPress: () => void;
}

function Tool({ label, icon, text, disabled = false, onPress }: ToolProps) {
  const { theme } = useTheme();
  const styles = useStyles();
  return (
    <Pressable label={label} disabled={disabled} style={[styles.tool, disabled && styles.disabled]} onPress={onPress}>
      {text ? (
        <Text style={styles.text} numberOfLines={1} maxFontSizeMultiplier={1.2}>
          {text}
        </Text>
      ) : (
        <Ionicons name={icon} size={22} color={theme.text} />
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
