import { StyleSheet, View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { useSaidTitle } from '@/ui/controls/said-title';
import { Text } from '@/ui/controls/text';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { TourElement } from '@/ui/shell/tour-guide';
import { parseUrl } from '@/utils/import/context';
import { leave, showHelp, type WebImport } from '@/utils/import/web-import';
import { useStoreValue } from '@/utils/shell/store';

/** Above the school's page: the way out, whose page it is, and help. */
export function ImportHeader({ screen }: { screen: WebImport }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const top = useStableTopInset();
  const openLocalParse = () => screen.state.set({ localParseVisible: true });
  const page = parseUrl(useStoreValue(screen.state, ({ currentUrl }) => currentUrl));
  const title = t(screen.purpose === 'grade' ? 'grade.importTitle' : 'schedule.import.title');
  useSaidTitle(title);

  return (
    <View style={[styles.header, { paddingTop: top }]}>
      <View style={styles.row}>
        <Pressable label={t('schedule.import.localParseClose')} style={styles.side} onPress={leave}>
          <Icon name="close" size={24} color="text" />
        </Pressable>
        <TourElement elementId="schedule_import_overview" fill>
          <View style={styles.middle}>
            <Text variant="heading" role="heading" numberOfLines={1} maxFontSizeMultiplier={1.5}>
              {title}
            </Text>
            {page?.host && (
              <View style={styles.site}>
                {page.protocol === 'https:' && <Icon name="lock-closed" size={11} color="textHint" />}
                <Text variant="caption" numberOfLines={1} maxFontSizeMultiplier={1.5}>
                  {page.host}
                </Text>
              </View>
            )}
          </View>
        </TourElement>
        <TourElement elementId="schedule_import_help">
          <Pressable
            label={t('schedule.import.helpButton')}
            style={styles.side}
            onPress={() => showHelp(screen)}
            onLongPress={screen.purpose === 'schedule' ? openLocalParse : undefined}
            accessibilityActions={screen.purpose === 'schedule' ? [{ name: 'longpress' }] : undefined}
            onAccessibilityAction={openLocalParse}
          >
            <Text style={styles.help}>{t('schedule.import.helpButton')}</Text>
          </Pressable>
        </TourElement>
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  header: {
    backgroundColor: theme.card,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: theme.border,
  },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 56, paddingHorizontal: 8 },
  side: { minWidth: 56, minHeight: 44, paddingHorizontal: 8, alignItems: 'center', justifyContent: 'center' },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  site: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  help: { color: theme.brandText, fontSize: 15, lineHeight: 20 },
}));
