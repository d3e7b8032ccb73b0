import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { userApi } from '@/api/user';
import { Pressable } from '@/ui/controls/pressable';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { askDouyin } from '@/utils/account/douyin';
import { askQq, isQqNativeSdkAvailable } from '@/utils/account/qq';
import { completeSignIn } from '@/utils/account/sign-in';
import { toastError } from '@/utils/dialogs';
import { getRequestErrorMessage, tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { useAppConfig } from '@/utils/shell/use-app-config';
import { AppLogo } from './app-logo';
import { useVisit } from './use-visit';

/** Each leads to its app and signs in with what that app says; nothing when the student turned back there. */
const WAYS = {
  async douyin(onReturn: () => void) {
    const texts = {
      notConfigured: 'login.douyinNotConfigured',
      incomplete: 'login.douyinLoginIncomplete',
      invalid: 'login.douyinAuthInvalid',
    } as const;
    const answer = await askDouyin(texts, onReturn);
    return answer && saved(userApi.loginWithDouyin(answer));
  },
  async qq(onReturn: () => void) {
    const answer = await askQq('login.qqLoginIncomplete', onReturn);
    return answer && saved(userApi.loginWithQq(answer));
  },
};

/** Signing in with the account of another app, once the agreements are ticked. */
export function OtherSignIns({ agreed }: { agreed: boolean }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { auditMode, loading } = useAppConfig();
  const [hasQq] = useState(isQqNativeSdkAvailable);
  return (
    <View style={styles.row}>
      <OtherSignIn app="douyin" label={t('accountSettings.douyinBind')} agreed={agreed} />
      {hasQq && !loading && !auditMode && <OtherSignIn app="qq" label={t('accountSettings.qq')} agreed={agreed} />}
    </View>
  );
}

interface OtherSignInProps {
  app: keyof typeof WAYS;
  label: string;
  agreed: boolean;
}

function OtherSignIn({ app, label, agreed }: OtherSignInProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const navigation = useNavigation();
  const { then } = useLocalSearchParams<{ then?: string }>();
  const [busy, visit] = useVisit();

  async function signIn(onReturn: () => void) {
    const before = await tokenManager.getToken();
    const reply = await WAYS[app](onReturn);
    // Whoever has signed in another way meanwhile stays who they are.
    if (!reply || (await tokenManager.getToken()) !== before) return;
    if (!reply.token) throw new Error(t('login.loginFailed'));
    await completeSignIn(reply.token, reply.data, () => navigation.isFocused(), then);
  }

  const explain = (error: unknown) => {
    if (navigation.isFocused()) toastError(getRequestErrorMessage(error, t('login.loginFailed')));
  };

  return (
    <Pressable
      label={label}
      disabled={busy}
      aria-busy={busy}
      onPress={() => (agreed ? visit((onReturn) => signIn(onReturn).catch(explain)) : toastError(t('login.agreementRequired')))}
      style={[styles.button, (!agreed || busy) && styles.pale]}
    >
      {busy ? <ActivityIndicator /> : <AppLogo app={app} size={50} />}
    </Pressable>
  );
}

const useStyles = makeStyles(() => ({
  row: { flexDirection: 'row', justifyContent: 'center', gap: 24 },
  button: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  pale: { opacity: 0.5 },
}));
