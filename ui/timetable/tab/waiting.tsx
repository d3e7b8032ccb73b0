import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Loading } from '@/ui/controls/loading';
import { Overlay } from '@/ui/controls/overlay';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { OverlayProps } from './overlays';

const stay = () => {};

/** So long a student waits before they may leave. */
const PATIENCE = 5_000;

/** Until the work behind it is done, nothing else can be touched. Whoever opens it looks whether it still lies there. */
export function Waiting({ visible, onClose }: OverlayProps<'waiting'>) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [isLong, setLong] = useState(false);

  useEffect(() => {
    const timer = setTimeout(() => setLong(true), PATIENCE);
    return () => clearTimeout(timer);
  }, []);

  return (
    <Overlay visible={visible} onClose={isLong ? onClose : stay} place="centre">
      <View style={styles.card}>
        <Loading text={t('common.loading')} />
        {isLong && <Button title={t('common.cancel')} variant="secondary" onPress={onClose} style={styles.leave} />}
      </View>
    </Overlay>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { minWidth: 140, alignSelf: 'center', borderRadius: 16, backgroundColor: theme.card },
  leave: { margin: 12, marginTop: 0 },
}));
