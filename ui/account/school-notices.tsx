import Ionicons from '@expo/vector-icons/Ionicons';
import { View } from 'react-native';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';

/** Asks for the real school, wherever one is chosen. */
export function SchoolTip() {
  const { t, currentLanguage } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const tip = t('schoolInfo.realSchoolTip');
  return (
    <View style={[styles.notice, styles.tip]}>
      <Ionicons name="school" size={20} color={theme.brand} />
      <Text variant="secondary" style={styles.text}>
        {currentLanguage === 'zh-CN' ? `${tip} ${t('schoolInfo.realSchoolTipChina')}` : tip}
      </Text>
    </View>
  );
}

export function ChangeLimitNotice({ remainingChanges }: { remainingChanges: number }) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  return (
    <View style={[styles.notice, styles.limit]}>
      <Ionicons name="information-circle" size={20} color={theme.warning} />
      <Text variant="secondary" style={styles.text}>
        {t('schoolInfo.changeLimitWarning', { remainingChanges })}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  notice: { flexDirection: 'row', gap: 8, padding: 12, borderRadius: 12 },
  tip: { backgroundColor: theme.brandSoft },
  limit: { backgroundColor: theme.warningSoft },
  text: { flex: 1, color: theme.text },
}));
