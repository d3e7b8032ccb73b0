import { Link, type LinkProps } from 'expo-router';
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
      {/* On a phone, the words between the names would be links as well. */}
      <Text role="none" variant="secondary" style={styles.text} onPress={toggle}>
        {t('login.agreement')}
        <Link push asChild href="/agreement?type=user_agreement" onPress={leaveTick}>
          <Text style={styles.link}>{`《${t('login.userAgreement')}》`}</Text>
        </Link>
        {t('login.and')}
        <Link push asChild href="/agreement?type=privacy" onPress={leaveTick}>
          <Text style={styles.link}>{`《${t('login.privacyPolicy')}》`}</Text>
        </Link>
      </Text>
    </View>
  );
}

/** The line around a name is the tick's. */
const leaveTick: LinkProps['onPress'] = (event) => event.stopPropagation();

const useStyles = makeStyles((theme) => ({
  line: { flexDirection: 'row', alignItems: 'flex-start' },
  box: { width: 32, minHeight: 32, justifyContent: 'center' },
  text: { flex: 1, paddingVertical: 6 },
  link: { color: theme.brandText },
}));
