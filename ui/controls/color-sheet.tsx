import { useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { ColorPanel, type ColorPanelProps } from './color-panel';
import { Overlay } from './overlay';
import { Pressable } from './pressable';
import { Text } from './text';

export interface ColorSheetProps extends ColorPanelProps {
  visible: boolean;
  title: string;
  /** Called by a tap beside the sheet, by the back button and by "Cancel". */
  onClose: () => void;
  /** For an owner that uses the colour only now; without it the button closes the sheet like the others. */
  onConfirm?: () => void;
}

/** The colour panel on a sheet. With `onPreview` the screen behind stays bright, and there is no "Cancel". */
export function ColorSheet({ visible, title, onClose, onConfirm = onClose, ...panel }: ColorSheetProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  const isLive = panel.onPreview !== undefined;
  return (
    <Overlay visible={visible} faint={isLive} onClose={onClose}>
      <View style={[styles.sheet, { maxHeight: window.height, paddingBottom: insets.bottom + 16 }]}>
        <View style={styles.head}>
          {!isLive && (
            <Pressable label={t('common.cancel')} onPress={onClose} style={styles.button}>
              <Text style={styles.cancel}>{t('common.cancel')}</Text>
            </Pressable>
          )}
          <Text variant="heading" role="heading" style={[styles.title, !isLive && styles.centred]}>
            {title}
          </Text>
          <Pressable label={t('common.confirm')} onPress={onConfirm} style={[styles.button, styles.right]}>
            <Text style={styles.confirm}>{t('common.confirm')}</Text>
          </Pressable>
        </View>
        <ColorPanel {...panel} />
      </View>
    </Overlay>
  );
}

const useStyles = makeStyles((theme) => ({
  sheet: {
    width: '100%',
    maxWidth: 560,
    paddingHorizontal: 16,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    backgroundColor: theme.card,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56 },
  button: { minWidth: 64, minHeight: 44, justifyContent: 'center' },
  right: { alignItems: 'flex-end' },
  title: { flex: 1 },
  centred: { textAlign: 'center' },
  cancel: { fontSize: 16, lineHeight: 22, color: theme.textSecondary },
  confirm: { fontSize: 16, lineHeight: 22, fontWeight: '600', color: theme.brandText },
}));
