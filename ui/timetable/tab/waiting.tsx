import { View } from 'react-native';
import { Loading } from '@/ui/controls/loading';
import { Overlay } from '@/ui/controls/overlay';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { OverlayProps } from './overlays';

const stay = () => {};

/** Until the work behind it is done, nothing else can be touched. */
export function Waiting({ visible }: OverlayProps<'waiting'>) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <Overlay visible={visible} onClose={stay} place="centre">
      <View style={styles.card}>
        <Loading text={t('common.loading')} />
      </View>
    </Overlay>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { minWidth: 140, alignSelf: 'center', borderRadius: 16, backgroundColor: theme.card },
}));
