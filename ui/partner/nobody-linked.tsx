import { View } from 'react-native';
import { UserAvatar } from '@/ui/controls/avatar';
import { Button } from '@/ui/controls/button';
import { Icon } from '@/ui/controls/icon';
import { Mascot } from '@/ui/controls/mascot';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useLoad } from '@/utils/shell/use-load';
import { stored } from '@/utils/storage/stored';

const SIZE = 116;
const RING = 5;

/** The student's own picture, and beside it the place that is still free. */
export function NobodyLinked({ onLink }: { onLink: () => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { data: avatar } = useLoad(async () => (await stored.userInfo.get())?.avatar ?? '', [], { needsAccount: true });
  return (
    <View style={styles.page}>
      <View style={styles.pictures}>
        <View style={[styles.circle, styles.own]}>
          {avatar ? <UserAvatar avatar={avatar} size={SIZE} /> : <Mascot mood="guest" size={SIZE} />}
        </View>
        <View style={[styles.circle, styles.free]}>
          <Icon name="people" size={44} color="brand" />
        </View>
      </View>
      <Text variant="title" role="heading" style={styles.text}>
        {t('partner.notBoundTitle')}
      </Text>
      <Text style={[styles.text, styles.description]}>{t('partner.notBoundDesc')}</Text>
      <Button title={t('partner.startBind')} icon="link-outline" onPress={onLink} style={styles.button} />
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 24, paddingBottom: 96 },
  pictures: { flexDirection: 'row', marginBottom: 24 },
  circle: {
    width: SIZE + 2 * RING,
    height: SIZE + 2 * RING,
    borderRadius: SIZE / 2 + RING,
    borderWidth: RING,
    borderColor: isDark ? theme.card : '#ffffff',
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0 6px 20px rgba(15, 23, 42, 0.1)',
  },
  own: { zIndex: 1, backgroundColor: theme.card },
  free: { marginLeft: -20 - RING, backgroundColor: theme.brandSoft },
  text: { textAlign: 'center', maxWidth: 300 },
  description: { marginTop: 8, fontSize: 16, lineHeight: 24, color: theme.textSecondary },
  button: { marginTop: 28, minWidth: 156 },
}));
