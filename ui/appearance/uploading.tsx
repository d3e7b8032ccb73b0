import { View } from 'react-native';
import { Loading } from '@/ui/controls/loading';
import { Overlay } from '@/ui/controls/overlay';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

/** Lies over everything while a background is uploaded; nothing closes it before. */
export function Uploading({ visible }: { visible: boolean }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <Overlay visible={visible} place="centre" margin={32} closesOnTapBeside={false} onClose={() => {}}>
      <View style={styles.card}>
        <Loading text={t('schedule.settings.uploadingFile')} />
        <Text variant="secondary" style={styles.text}>
          {t('schedule.settings.uploadingPleaseWait')}
        </Text>
      </View>
    </Overlay>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { width: '100%', maxWidth: 320, padding: 24, paddingTop: 8, borderRadius: 20, backgroundColor: theme.card },
  text: { textAlign: 'center' },
}));
