import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { socialKindMeta, type SocialKind } from '@/utils/community/social-posts';
import { Halo } from './halo';

/** The panel at the top of a page, as clear as glass, with a light in the kind's colour. */
export function Hero({ kind = 'buddy', centred, children }: { kind?: SocialKind; centred?: boolean; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.hero}>
      <Halo color={socialKindMeta[kind].accent} size={260} style={[styles.halo, centred && styles.centred]} />
      {children}
    </View>
  );
}

export function KindHero({ kind }: { kind: SocialKind }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <Hero kind={kind}>
      <Text style={styles.eyebrow}>{t('community.heroEyebrow')}</Text>
      <Text role="heading" maxFontSizeMultiplier={1.4} style={styles.title}>
        {t(`community.social.kinds.${kind}.title`)}
      </Text>
      <Text variant="secondary">{t(`community.social.kinds.${kind}.subtitle`)}</Text>
    </Hero>
  );
}

const useStyles = makeStyles((theme) => ({
  hero: { padding: 20, borderRadius: 20, overflow: 'hidden', backgroundColor: 'rgba(255,255,255,0.06)' },
  halo: { top: 40, right: 64 },
  centred: { top: 56, right: '50%' },
  eyebrow: {
    color: theme.textSecondary,
    fontSize: 12,
    lineHeight: 16,
    fontWeight: '600',
    letterSpacing: 1.1,
    textTransform: 'uppercase',
  },
  title: { fontSize: 32, lineHeight: 42, fontWeight: '800' },
}));
