import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

interface PageHeadProps {
  greeting: string;
  title: string;
  /** At the right, as large as the way back. */
  children: ReactNode;
}

/** Above a post and above the composer: the title stands between two round buttons. */
export function PageHead({ greeting, title, children }: PageHeadProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const top = useStableTopInset();
  const goBack = () => (router.canGoBack() ? router.back() : router.dismissTo('/(tabs)'));
  return (
    <View style={[styles.head, { paddingTop: top + 8 }]}>
      <RoundButton icon="chevron-back" label={t('common.back')} onPress={goBack} />
      <View style={styles.texts}>
        <Text variant="caption" style={styles.centred}>
          {greeting}
        </Text>
        <Text variant="heading" role="heading" style={styles.centred}>
          {title}
        </Text>
      </View>
      {children}
    </View>
  );
}

export function RoundButton({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) {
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
