import { Image } from 'expo-image';
import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useRef, useState } from 'react';
import { ActivityIndicator, KeyboardAvoidingView, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { userApi } from '@/api/user';
import { AgreementLine } from '@/ui/account/agreement-line';
import { CODE_LENGTH, CodeInput } from '@/ui/account/code-input';
import { OtherSignIns } from '@/ui/account/other-sign-ins';
import { useCountdown } from '@/ui/account/use-countdown';
import { BackButton } from '@/ui/controls/back-button';
import { Button } from '@/ui/controls/button';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { SoftGround } from '@/ui/controls/soft-ground';
import { Text } from '@/ui/controls/text';
import { TextInput, type TextInputHandle } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { completeSignIn } from '@/utils/account/sign-in';
import { Userpics } from '@/utils/account/userpics';
import { Alert, toastError } from '@/utils/dialogs';
import { getRequestErrorMessage, type RequestError } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { isTerminalAccountState } from '@/utils/http/session';
import { goBack } from '@/utils/shell/go-back';
import { useBusy } from '@/utils/shell/use-busy';

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

export default function LoginScreen() {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const navigation = useNavigation();
  const { then } = useLocalSearchParams<{ then?: string }>();
  const [email, setEmail] = useState('');
  const typedEmail = useRef(email);
  const [code, setCode] = useState('');
  const [codeSent, setCodeSent] = useState(false);
  const [agreed, setAgreed] = useState(false);
  const [sending, whileSending] = useBusy();
  const [signingIn, whileSigningIn] = useBusy();
  const [seconds, startCountdown] = useCountdown();
  const codeField = useRef<TextInputHandle>(null);

  function changeEmail(text: string) {
    // A phone's keyboard adds a blank to the word that it offers. A browser drops it by itself.
    const typed = text.trim();
    typedEmail.current = typed;
    setEmail(typed);
  }

  function sendCode() {
    if (!email) return toastError(t('login.phoneRequired'));
    if (!EMAIL.test(email)) return toastError(t('login.phoneInvalid'));
    if (!agreed) return toastError(t('login.agreementRequired'));
    if (seconds) return;
    void whileSending(async () => {
      try {
        await saved(userApi.sendVerificationCode({ email, type: 'login' }));
        // Who has corrected the address meanwhile needs a code there.
        if (typedEmail.current !== email) return;
        setCodeSent(true);
        startCountdown();
        codeField.current?.focus();
      } catch (error) {
        const { code: problem, response } = error as Partial<RequestError>;
        // A slow server may have sent one all the same, and one that refuses a second has: to whoever opens this page again.
        if (problem === 'ECONNABORTED' || response?.status === 429) setCodeSent(true);
        toastError(reasonOf(error));
      }
    });
  }

  const reasonOf = (error: unknown) =>
    getRequestErrorMessage(error, (error as Error).message || t('login.loginFailed'));

  function signIn(digits: string) {
    if (!email) return toastError(t('login.phoneRequired'));
    void whileSigningIn(async () => {
      const { token, data } = await saved(userApi.login({ email, code: digits }));
      if (!token) throw new Error(t('login.loginFailed'));
      await completeSignIn(token, data, () => navigation.isFocused(), then);
    }).catch(explain);
  }

  function explain(error: Partial<RequestError>) {
    if (!navigation.isFocused()) return;
    // A server that can't be reached or is in trouble hasn't looked at the code, which may still be good.
    const { status = 200, data } = error.response ?? { status: 503 };
    const isAboutCode = status < 500 && !isTerminalAccountState(data?.errorCode);
    const advice = isAboutCode ? `\n\n${t('login.loginFailedHint')}` : '';
    const typeAgain = () => codeField.current?.focus();
    const buttons = [{ onPress: typeAgain }];
    Alert.alert(t('login.loginFailed'), reasonOf(error) + advice, buttons, { onDismiss: typeAgain });
  }

  function changeCode(digits: string) {
    setCode(digits);
    if (digits.length === CODE_LENGTH && agreed) signIn(digits);
  }

  return (
    <KeyboardAvoidingView behavior="padding" style={styles.screen}>
      <SoftGround />
      <ScrollView
        contentContainerStyle={[styles.content, { paddingTop: insets.top + 64, paddingBottom: insets.bottom + 24 }]}
        keyboardShouldPersistTaps="handled"
      >
        <Image accessibilityLabel="" source={Userpics[0]} style={styles.mascot} />
        <Text variant="display" role="heading" aria-label={t('login.loginButton')} style={styles.title}>
          {t('login.brandName')}
        </Text>
        <View style={styles.card}>
          <View style={styles.email}>
            <Icon name="mail-outline" size={20} color="textHint" />
            <TextInput
              label={t('login.phoneNumber')}
              placeholder={t('login.phoneNumber')}
              value={email}
              onChangeText={changeEmail}
              keyboardType="email-address"
              autoComplete="email"
              autoCapitalize="none"
              autoCorrect={false}
              returnKeyType="send"
              submitBehavior="submit"
              onSubmitEditing={sendCode}
              style={styles.emailText}
            />
            {email !== '' && (
              <Pressable label={t('common.delete')} onPress={() => changeEmail('')} style={styles.clear}>
                <Icon name="close-circle" size={20} color="textHint" />
              </Pressable>
            )}
          </View>
          {codeSent && <CodeInput ref={codeField} code={code} onChange={changeCode} />}
          <Button
            title={seconds ? t('login.resendCode', { seconds }) : t('login.getCode')}
            onPress={sendCode}
            busy={sending}
            size={codeSent ? 'small' : 'regular'}
            variant={seconds ? 'quiet' : codeSent ? 'ghost' : email && agreed ? 'primary' : 'soft'}
          />
          <AgreementLine agreed={agreed} onChange={setAgreed} />
        </View>
        <View style={styles.divider}>
          <View style={styles.rule} />
          <Text variant="secondary">{t('common.or')}</Text>
          <View style={styles.rule} />
        </View>
        <OtherSignIns agreed={agreed} />
      </ScrollView>
      <View style={[styles.back, { top: insets.top + 6 }]}>
        <BackButton onPress={goBack} />
      </View>
      {signingIn && (
        <View style={styles.overlay} role="progressbar" aria-label={t('common.loading')}>
          <ActivityIndicator size="large" color="#fff" />
          <Text style={styles.overlayText}>{t('common.loading')}</Text>
        </View>
      )}
    </KeyboardAvoidingView>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1, backgroundColor: theme.background },
  back: { position: 'absolute', left: 16 },
  content: {
    flexGrow: 1,
    justifyContent: 'center',
    paddingHorizontal: 20,
    width: '100%',
    maxWidth: 440,
    alignSelf: 'center',
  },
  mascot: { width: 88, height: 88, borderRadius: 44, alignSelf: 'center' },
  title: { textAlign: 'center', marginTop: 12, marginBottom: 28 },
  card: { backgroundColor: theme.card, borderRadius: 16, padding: 20, gap: 16 },
  email: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 52,
    paddingLeft: 14,
    borderRadius: 12,
    backgroundColor: theme.fill,
  },
  emailText: { flex: 1, fontSize: 16, height: 52 },
  clear: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  divider: { flexDirection: 'row', alignItems: 'center', gap: 12, marginVertical: 28 },
  rule: { flex: 1, height: 1, backgroundColor: theme.border },
  overlay: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    backgroundColor: 'rgba(0, 0, 0, 0.66)',
  },
  overlayText: { color: '#fff', fontSize: 16 },
}));
