import { View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

interface PushBannerProps {
  onEnable: () => void;
  onClose: () => void;
}

/** Who gets no notifications learns it where the messages are. */
export function PushBanner({ onEnable, onClose }: PushBannerProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.card}>
      <Icon name="notifications" size={24} color="brand" style={styles.bell} />
      {/* A button that doesn't fit beside the texts goes below them. */}
      <View style={styles.middle}>
        <View style={styles.texts}>
          <Text style={styles.title}>{t('messages.enablePushTitle')}</Text>
          <Text style={styles.description}>{t('messages.enablePushDesc')}</Text>
        </View>
        <Button title={t('messages.enablePushButton')} onPress={onEnable} style={styles.button} />
      </View>
      <Pressable label={t('schedule.import.localParseClose')} onPress={onClose} style={styles.close}>
        <Icon name="close" size={20} color="textSecondary" />
      </Pressable>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: {
    flexDirection: 'row',
    marginBottom: 12,
    paddingLeft: 16,
    paddingVertical: 12,
    gap: 12,
    borderRadius: 16,
    backgroundColor: theme.card,
  },
  bell: { paddingTop: 10, width: 24 },
  middle: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 8 },
  texts: { flexGrow: 1, flexShrink: 1, gap: 2 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '600' },
  description: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  button: { minHeight: 44, paddingHorizontal: 16 },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
}));
