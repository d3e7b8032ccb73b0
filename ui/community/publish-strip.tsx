import { View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { SocialKind } from '@/utils/community/social-posts';

/** Asks for a post of the kind that is looked at. */
export function PublishStrip({ kind, onPublish }: { kind: SocialKind; onPublish: () => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.strip}>
      <View style={styles.texts}>
        <Text variant="heading">{t(`community.home.tabTitles.${kind}`)}</Text>
        <Text variant="secondary">{t('community.home.plazaContentFallback')}</Text>
      </View>
      <Button size="small" icon="add" title={t('community.social.publish')} onPress={onPublish} style={styles.button} />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  strip: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 16, borderRadius: 16, backgroundColor: theme.card },
  texts: { flex: 1 },
  button: { flexShrink: 0 },
}));
