import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { Icon, type IconName } from '@/ui/controls/icon';
import { useKeyboardRoom } from '@/ui/controls/keyboard-style';
import { Pressable } from '@/ui/controls/pressable';
import { useSaidTitle } from '@/ui/controls/said-title';
import { STILL, StillContext } from '@/ui/controls/still';
import { Text } from '@/ui/controls/text';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { goBack } from '@/utils/shell/go-back';
import { useFloating } from './use-floating';

interface FloatingPageProps {
  greeting: string;
  title: string;
  /** At the upper right, as large as the way back. */
  corner: ReactNode;
  /** Floats above the lower edge, and rises with the keyboard. */
  floating: ReactNode;
  /** What it holds is being sent: until then nothing on it can be changed. */
  still?: boolean;
  children: ReactNode;
}

/** The page of a post and that of the composer: the title stands between two round buttons, the main action floats. */
export function FloatingPage({ greeting, title, corner, floating, still = false, children }: FloatingPageProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const top = useStableTopInset();
  const { margin, room } = useFloating();
  const keyboard = useKeyboardRoom();
  useSaidTitle(title);
  return (
    <View style={[styles.screen, { paddingBottom: keyboard }]}>
      <View style={[styles.head, { paddingTop: top + 8 }]}>
        <FloatingButton icon="chevron-back" label={t('common.back')} onPress={goBack} />
        <View style={styles.texts}>
          <Text variant="caption" style={styles.centred}>
            {greeting}
          </Text>
          <Text variant="heading" role="heading" aria-level={1} style={styles.centred}>
            {title}
          </Text>
        </View>
        {corner}
      </View>
      <View style={styles.rest}>
        <ScrollView
          bounces={false}
          overScrollMode="never"
          keyboardShouldPersistTaps="handled"
          // Whoever types sees the whole line: it stands above what floats.
          style={keyboard !== undefined && { marginBottom: room }}
          contentContainerStyle={[styles.content, { paddingHorizontal: margin, paddingBottom: room }, still && STILL]}
        >
          <StillContext value={still}>{children}</StillContext>
        </ScrollView>
        {floating}
      </View>
    </View>
  );
}

export function FloatingButton({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) {
  const styles = useStyles();
  return (
    <Pressable label={label} onPress={onPress} style={styles.round}>
      <Icon name={icon} size={22} />
    </Pressable>
  );
}

/** Looks like a button and does nothing yet. */
export function RoundSign({ icon }: { icon: IconName }) {
  const styles = useStyles();
  return (
    <View aria-hidden style={styles.round}>
      <Icon name={icon} size={22} />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1, backgroundColor: theme.background },
  rest: { flex: 1 },
  content: { flexGrow: 1, paddingTop: 8, gap: 14, width: '100%', maxWidth: 720, alignSelf: 'center' },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingBottom: 8 },
  texts: { flex: 1 },
  centred: { textAlign: 'center' },
  round: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.card,
  },
}));
