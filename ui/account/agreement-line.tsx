import { router } from 'expo-router';
import { View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

interface AgreementLineProps {
  agreed: boolean;
  onChange: (agreed: boolean) => void;
}

/** The tick that signing in asks for. The two names open the texts themselves. */
export function AgreementLine({ agreed, onChange }: AgreementLineProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const toggle = () => onChange(!agreed);
  const both = `${t('login.agreement')}《${t('login.userAgreement')}》${t('login.and')}《${t('login.privacyPolicy')}》`;
  return (
    <View style={styles.line}>
      <Pressable label={both} role="checkbox" checked={agreed} onPress={toggle} hitSlop={8} style={styles.box}>
        <Icon
          name={agreed ? 'checkmark-circle' : 'ellipse-outline'}
          size={22}
          color={agreed ? 'brand' : 'textHint'}
        />
      </Pressable>
      <Text variant="secondary" style={styles.text} onPress={toggle}>
        {t('login.agreement')}
        <Text role="link" style={styles.link} onPress={() => router.push('/agreement?type=user_agreement')}>
          《{t('login.userAgreement')}》
        </Text>
        {t('login.and')}
        <Text role="link" style={styles.link} onPress={() => router.push('/agreement?type=privacy')}>
          《{t('login.privacyPolicy')}》
        </Text>
      </Text>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  line: { flexDirection: 'row', alignItems: 'flex-start' },
  box: { width: 32, minHeight: 32, justifyContent: 'center' },
  text: { flex: 1, paddingVertical: 6 },
  link: { color: theme.brandText },
}));
