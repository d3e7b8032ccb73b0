import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { Icon } from './icon';
import { useAndroidModalKeyboardStyle } from './keyboard-style';
import { LoadHint } from './load-hint';
import { Pressable } from './pressable';
import { SaveAction, type SaveActionProps } from './save-action';
import { useSaidTitle } from './said-title';
import type { ScreenLoad } from './screen';
import { SoftGround } from './soft-ground';
import { STILL, StillContext } from './still';
import { Text } from './text';
import { useLargeTexts } from './use-large-texts';
import { useStableTopInset } from './use-stable-top-inset';

interface FormPageProps {
  title: string;
  onClose: () => void;
  /** False while it may not be left. */
  closable?: boolean;
  /** Absent while there is nothing to save. The form stands still while it is being saved. */
  save?: SaveActionProps;
  /** Until there is data, its waiting or failure stands in place of the children. */
  state?: ScreenLoad;
  /** Lies on a pale gradient with two clouds. */
  soft?: boolean;
  /** Stays at the bottom, below the scrolling content. */
  footer?: ReactNode;
  children: ReactNode;
}

/** A whole page on an overlay with `place="full"`: a form that is left by its cross or by saving it. */
export function FormPage({ title, onClose, closable = true, save, state, soft, footer, children }: FormPageProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const keyboard = useAndroidModalKeyboardStyle(true)?.marginBottom;
  const isMissing = state?.data == null && (state?.loading || state?.guest || state?.error);
  const hasLargeTexts = useLargeTexts();
  useSaidTitle(title);
  return (
    <View style={[styles.page, { paddingTop: useStableTopInset() }]}>
      {soft && <SoftGround />}
      <View style={styles.head}>
        <View style={[styles.side, styles.left]}>
          <Pressable
            label={t('schedule.import.localParseClose')}
            disabled={!closable}
            onPress={onClose}
            style={styles.action}
          >
            <Icon name="close" size={26} />
          </Pressable>
        </View>
        <Text role="heading" numberOfLines={2} maxFontSizeMultiplier={1.5} style={styles.title}>
          {title}
        </Text>
        <View style={[styles.side, hasLargeTexts && styles.natural, !save && styles.left]}>{save && <SaveAction {...save} />}</View>
      </View>
      <ScrollView
        // On a sheet of the phone's own, scrolling back up would pull that down and close it.
        nestedScrollEnabled
        style={[styles.scroll, !footer && { marginBottom: keyboard }]}
        contentContainerStyle={[
          styles.content,
          { paddingBottom: footer ? 16 : insets.bottom + 24 },
          save?.saving && STILL,
        ]}
        keyboardShouldPersistTaps="handled"
      >
        {isMissing ? <LoadHint state={state} /> : <StillContext value={!!save?.saving}>{children}</StillContext>}
      </ScrollView>
      {footer && (
        <View style={[styles.footer, { paddingBottom: insets.bottom + 16, marginBottom: keyboard }]}>{footer}</View>
      )}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  page: { flex: 1, alignSelf: 'stretch', backgroundColor: theme.background },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 56, paddingHorizontal: 16 },
  /** Both sides are equally wide, so that the title stands in the middle; a long one takes room from the left. */
  side: { flexGrow: 1, flexShrink: 0, flexBasis: 80 },
  natural: { flexBasis: 'auto', minWidth: 80 },
  /** Gives way alone: a title that lost the smallest part of a pixel would wrap. */
  left: { minWidth: 44, flexShrink: 1_000_000 },
  action: { minWidth: 44, minHeight: 44, alignItems: 'flex-start', justifyContent: 'center' },
  title: { flexShrink: 1, fontSize: 18, lineHeight: 24, fontWeight: '600', textAlign: 'center' },
  scroll: { flex: 1 },
  content: { flexGrow: 1, gap: 24, paddingHorizontal: 16, paddingTop: 4, width: '100%', maxWidth: 720, alignSelf: 'center' },
  footer: { gap: 12, paddingHorizontal: 16, paddingTop: 12, width: '100%', maxWidth: 720, alignSelf: 'center' },
}));
