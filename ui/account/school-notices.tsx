import { View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

/** Asks for the real school, wherever one is chosen. */
export function SchoolTip() {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const tip = t('schoolInfo.realSchoolTip');
  return (
    <View style={[styles.notice, styles.tip]}>
      <Icon name="school" size={20} color="brand" />
      <Text variant="secondary" style={styles.text}>
        {currentLanguage === 'zh-CN' ? `${tip} ${t('schoolInfo.realSchoolTipChina')}` : tip}
      </Text>
    </View>
  );
}

export function ChangeLimitNotice({ remainingChanges }: { remainingChanges: number }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={[styles.notice, styles.limit]}>
      <Icon name="information-circle" size={20} color="warning" />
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
