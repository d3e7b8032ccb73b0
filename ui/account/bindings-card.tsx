import { useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { userApi, type UserProfile } from '@/api/user';
import type { TextKey } from '@/i18n/texts';
import { Button } from '@/ui/controls/button';
import { FormRow, Section } from '@/ui/controls/form';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { askDouyin } from '@/utils/account/douyin';
import { askQq, isQqNativeSdkAvailable } from '@/utils/account/qq';
import { bindWechat } from '@/utils/account/wechat';
import { confirm, toast } from '@/utils/dialogs';
import { getRequestErrorMessage, type RequestError } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { beginForAccount, isSignedOut } from '@/utils/http/session';
import { tellFailure } from '@/utils/shell/tell-failure';
import { useAttempt } from '@/utils/shell/use-attempt';
import { AppLogo, type OtherApp } from './app-logo';
import { useVisit } from './use-visit';

interface Binding {
  name: TextKey;
  done: TextKey;
  /**
   * False when the student turned back in the other app. `onReturn` frees the button before it has ended; by the time of
   * the answer another student may use the phone, whose account it must not open.
   */
  bind: (onReturn: () => void) => Promise<boolean>;
  unbind: () => Promise<unknown>;
}

const BINDINGS: Record<OtherApp, Binding> = {
  wechat: {
    name: 'accountSettings.wechat',
    done: 'accountSettings.bindSuccessWechat',
    bind: bindWechat,
    unbind: userApi.unbindWechat,
  },
  douyin: {
    name: 'accountSettings.douyinBind',
    done: 'accountSettings.douyinBindSuccess',
    async bind(onReturn) {
      const texts = {
        notConfigured: 'accountSettings.douyinNotConfigured',
        incomplete: 'accountSettings.douyinBindIncomplete',
        invalid: 'accountSettings.douyinAuthInvalid',
      } as const;
      const answer = await askDouyin(texts, onReturn).finally(beginForAccount());
      return !!answer && !!(await saved(userApi.bindDouyin(answer)));
    },
    unbind: userApi.unbindDouyin,
  },
  qq: {
    name: 'accountSettings.qq',
    done: 'accountSettings.qqBindSuccess',
    async bind(onReturn) {
      const answer = await askQq('accountSettings.qqBindIncomplete', onReturn).finally(beginForAccount());
      return !!answer && !!(await saved(userApi.bindQq(answer)));
    },
    unbind: userApi.unbindQq,
  },
};

interface BindingsCardProps {
  /** Nothing while it is being loaded. */
  profile?: UserProfile;
  onChange: (app: OtherApp, isBound: boolean) => void;
}

/** The accounts of other apps that open this one. */
export function BindingsCard({ profile, onChange }: BindingsCardProps) {
  const { t } = useLanguage();
  const [hasQq] = useState(isQqNativeSdkAvailable);
  const apps: OtherApp[] = hasQq ? ['wechat', 'douyin', 'qq'] : ['wechat', 'douyin'];
  return (
    <Section title={t('accountSettings.thirdParty')} icon="link-outline">
      {apps.map((app) => (
        <BindingRow
          key={app}
          app={app}
          isBound={profile && profile.bindings?.[app] === true}
          onChange={(isBound) => onChange(app, isBound)}
        />
      ))}
    </Section>
  );
}

interface BindingRowProps {
  app: OtherApp;
  /** Nothing while it isn't known. */
  isBound?: boolean;
  /** Also after a failure: the answer may have been lost on its way back, the change not. */
  onChange: (isBound: boolean) => void;
}

function BindingRow({ app, isBound, onChange }: BindingRowProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [binding, visit] = useVisit();
  const failure = { title: '', otherwise: t('accountSettings.bindFailed') };
  const [unbinding, attempt] = useAttempt(failure);
  const { done, bind, unbind } = BINDINGS[app];
  const name = t(BINDINGS[app].name);

  async function handleBind(onReturn: () => void) {
    try {
      if (!(await bind(onReturn))) return;
      onChange(true);
      toast(t(done));
    } catch (error) {
      if (!isSignedOut(error)) onChange(false);
      tellFailure(error, failure);
    }
  }

  const handleUnbind = () =>
    attempt(async () => {
      const message = t('accountSettings.unbindConfirm');
      if (!(await confirm({ title: name, message, confirmText: t('accountSettings.unbind'), destructive: true }))) return;
      await saved(unbind()).catch((error: RequestError) => {
        if (!isSignedOut(error)) onChange(true);
        // A refusal without a word of the server's means that nothing else would open the account.
        const hasRefused = error.response && error.response.status === undefined;
        throw hasRefused ? new Error(getRequestErrorMessage(error, t('accountSettings.atLeastOneLogin'))) : error;
      });
      onChange(false);
      toast(t('common.unboundSuccess'));
    });

  return (
    <FormRow icon={<AppLogo app={app} size={32} />} label={name}>
      {isBound === undefined && <View style={styles.waiting}>{app === 'douyin' && <ActivityIndicator size="small" />}</View>}
      {isBound === false && (
        <Button
          title={t('accountSettings.bind')}
          label={`${name}, ${t('accountSettings.bind')}`}
          variant="soft"
          size="small"
          busy={binding}
          onPress={() => visit(handleBind)}
          style={styles.bind}
        />
      )}
      {isBound && (
        <>
          <Text variant="secondary">{t('accountSettings.bound')}</Text>
          <Pressable
            label={`${name}, ${t('accountSettings.unbind')}`}
            disabled={unbinding}
            onPress={handleUnbind}
            style={styles.unbind}
          >
            <Text style={styles.unbindText}>{t('accountSettings.unbind')}</Text>
          </Pressable>
        </>
      )}
    </FormRow>
  );
}

const useStyles = makeStyles((theme) => ({
  /** As high as the button that comes, with one sign of waiting in the middle of the card. */
  waiting: { height: 60, justifyContent: 'center' },
  bind: { marginVertical: 8 },
  unbind: { minWidth: 44, minHeight: 44, marginVertical: 8, justifyContent: 'center' },
  unbindText: { color: theme.danger, textAlign: 'right' },
}));
