import { View } from 'react-native';
import { getRowStyle } from '@/ui/controls/form';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

interface PermissionRowProps {
  icon: IconName;
  /** What can't work without the permission. */
  text: string;
  onPress: () => void;
}

/** Stands right below the switch that the phone's own settings hold back. */
export function PermissionRow({ icon, text, onPress }: PermissionRowProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const link = t('schedule.settings.openSettings');
  return (
    <Pressable label={`${text}, ${link}`} onPress={onPress} style={styles.row}>
      <Icon name={icon} size={20} color="warning" />
      {/* A link that doesn't fit beside the sentence goes below it. */}
      <View style={styles.texts}>
        <Text style={[styles.text, styles.sentence]}>{text}</Text>
        <Text style={[styles.text, styles.link]}>{link}</Text>
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  row: { ...getRowStyle(theme), paddingVertical: 10 },
  texts: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: 4 },
  text: { fontSize: 14, lineHeight: 20 },
  sentence: { flexGrow: 1, flexShrink: 1, color: theme.warning },
  link: { color: theme.brandText, fontWeight: '500' },
}));
