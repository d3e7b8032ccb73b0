import type { ReactNode } from 'react';
import { Modal, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { Pressable } from './pressable';
import { Text } from './text';

export interface SheetProps {
  visible: boolean;
  title?: string;
  /** Called by a tap beside the sheet and by the back button. */
  onClose: () => void;
  children: ReactNode;
  /** Stays below the scrolling content: the buttons. */
  footer?: ReactNode;
  /** False for content that scrolls by itself, a list or a wheel. */
  scroll?: boolean;
}

/** A sheet that rises from the bottom, as tall as its content needs. */
export function Sheet({ visible, title, onClose, children, footer, scroll = true }: SheetProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  if (!visible) return null;
  return (
    <Modal transparent statusBarTranslucent navigationBarTranslucent animationType="fade" onRequestClose={onClose}>
      <View style={styles.screen}>
        <Pressable label={t('common.cancel')} style={styles.backdrop} onPress={onClose} />
        <View style={[styles.sheet, { paddingBottom: Math.max(insets.bottom, 16) }]}>
          {title && (
            <Text variant="heading" role="heading" style={styles.title}>
              {title}
            </Text>
          )}
          {scroll ? (
            <ScrollView style={styles.scroll} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
              {children}
            </ScrollView>
          ) : (
            children
          )}
          {footer && <View style={styles.footer}>{footer}</View>}
        </View>
      </View>
    </Modal>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1, justifyContent: 'flex-end' },
  backdrop: { position: 'absolute', inset: 0, backgroundColor: theme.backdrop },
  sheet: {
    maxHeight: '88%',
    width: '100%',
    maxWidth: 560,
    alignSelf: 'center',
    backgroundColor: theme.card,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    paddingTop: 16,
  },
  title: { textAlign: 'center', paddingHorizontal: 24, paddingBottom: 12 },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { paddingHorizontal: 20, paddingBottom: 8 },
  footer: { paddingHorizontal: 20, paddingTop: 12, flexDirection: 'row', gap: 12 },
}));
