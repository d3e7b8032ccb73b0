import { router } from 'expo-router';
import { View } from 'react-native';
import { Fold } from '@/ui/controls/fold';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { useStartup } from '@/ui/providers/startup';
import { makeStyles } from '@/ui/providers/styles';
import { closeTip, explore } from '@/utils/explore/explore';

/** Says once that the tab can be hidden, unless it is. */
export function HidePageTip() {
  const { t } = useLanguage();
  const styles = useStyles();
  const { showExplorePage } = useStartup();
  const isClosed = explore.useValue((now) => now.isTipClosed);
  const text = t('explore.settingsHidePageTip');
  return (
    <Fold open={!isClosed && showExplorePage}>
      <View style={styles.tip}>
        <Pressable label={text} style={styles.words} onPress={() => router.navigate('/settings')}>
          <Icon name="information-circle" size={20} color="brand" />
          <Text numberOfLines={2} style={styles.text}>
            {text}
          </Text>
        </Pressable>
        <Pressable label={t('schedule.import.localParseClose')} style={styles.close} onPress={closeTip}>
          <Icon name="close" size={20} color="textSecondary" />
        </Pressable>
      </View>
    </Fold>
  );
}

const useStyles = makeStyles((theme) => ({
  tip: { flexDirection: 'row', alignItems: 'center', borderRadius: 12, backgroundColor: theme.brandSoft },
  words: { flex: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 14, paddingVertical: 10 },
  text: { flex: 1, fontSize: 13, lineHeight: 18 },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
}));
