import { useNavigation } from 'expo-router';
import { useRef, useState, type ReactNode } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { userApi, type UserProfile } from '@/api/user';
import { Button } from '@/ui/controls/button';
import { ActionRow, FormRow, Section } from '@/ui/controls/form';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { isEmailAddress, maskEmailForDisplay } from '@/utils/account/email';
import { rememberProfile } from '@/utils/account/user-record';
import { toast } from '@/utils/dialogs';
import { savedOrFound } from '@/utils/http/lost-answer';
import { tokenManager } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useAttempt } from '@/utils/shell/use-attempt';
import { stored } from '@/utils/storage/stored';
import { CODE_LENGTH } from './code-input';
import { useCountdown } from './use-countdown';

/** How far a change has come, and what was typed on the way. */
interface EmailChange {
  step: 'closed' | 'current' | 'new';
  email: string;
  code: string;
}

const startOf = (step: EmailChange['step']): EmailChange => ({ step, email: '', code: '' });

/** Belongs to the page: the card goes when its profile can't be loaded. */
export function useEmailChange() {
  const { typed, reopen } = useLeftForm<EmailChange>();
  const [change, setChange] = useState(typed ?? startOf('closed'));
  return {
    ...change,
    type: (part: Partial<EmailChange>) => setChange((last) => ({ ...last, ...part })),
    goTo: (step: EmailChange['step']) => setChange(startOf(step)),
    reopen: () => reopen(change),
  };
}

interface StepProps {
  change: ReturnType<typeof useEmailChange>;
}

interface EmailCardProps extends StepProps {
  /** Nothing while it is being loaded. */
  profile?: UserProfile;
  onChange: (part: Partial<UserProfile>) => void;
}

/**
 * The address that signs in. Whoever changes it proves first that the present one is theirs, then the new one; an
 * account without an address begins with the second step.
 */
export function EmailCard({ profile, change, onChange }: EmailCardProps) {
  const { t } = useLanguage();
  const navigation = useNavigation();
  const email = profile?.email;
  const step = profile ? change.step : 'closed';

  return (
    <Section title={t('accountSettings.emailManagement')} icon="mail-outline">
      <FormRow
        label={t('accountSettings.currentEmail')}
        // A long address goes on in another line before its sign, not in the middle of a word.
        value={profile && (maskEmailForDisplay(email).replace('@', '\u200b@') || t('accountSettings.notBound'))}
      >
        {!profile && <ActivityIndicator size="small" />}
      </FormRow>
      {step === 'closed' && (
        <ActionRow
          title={t(profile && !email ? 'accountSettings.bindEmail' : 'accountSettings.changeEmail')}
          disabled={!profile}
          onPress={() => change.goTo(email ? 'current' : 'new')}
        />
      )}
      {step === 'current' && <CurrentEmailStep change={change} />}
      {step === 'new' && (
        <NewEmailStep
          present={email}
          change={change}
          onBound={(address) => {
            onChange({ email: address });
            change.goTo('closed');
            if (navigation.isFocused()) toast(t('accountSettings.bindSuccess'));
          }}
        />
      )}
    </Section>
  );
}

/** The card heads what it says by itself. */
function useStep(reopen?: () => void) {
  const { t } = useLanguage();
  return useAttempt({ title: '', otherwise: t('accountSettings.bindFailed') }, reopen);
}

function CurrentEmailStep({ change }: StepProps) {
  const { t } = useLanguage();
  const code = change.code.trim();
  const [verifying, attempt] = useStep(change.reopen);
  const placeholder = t('accountSettings.currentEmailCodePlaceholder');

  const handleVerifyCurrentAndNext = () =>
    attempt(async () => {
      if (!code) return toast(placeholder);
      await saved(userApi.verifyCurrentEmail({ code }));
      change.goTo('new');
    });

  return (
    <StepForm
      hint={t('accountSettings.verifyCurrentEmailHint')}
      confirmText={t('accountSettings.verifyAndNext')}
      busy={verifying}
      onConfirm={handleVerifyCurrentAndNext}
      onCancel={() => change.goTo('closed')}
    >
      <CodeField
        placeholder={placeholder}
        change={change}
        disabled={verifying}
        onSend={() => saved(userApi.sendCurrentEmailCode())}
        onSubmit={handleVerifyCurrentAndNext}
      />
    </StepForm>
  );
}

interface NewEmailStepProps extends StepProps {
  /** The address that the new one replaces. */
  present?: string;
  onBound: (email: string) => void;
}

function NewEmailStep({ present, change, onBound }: NewEmailStepProps) {
  const { t } = useLanguage();
  const [confirming, attempt] = useStep(change.reopen);
  const typedEmail = useRef(change.email);
  const email = change.email.trim();
  const code = change.code.trim();

  async function handleSendCode() {
    if (!isEmailAddress(email)) return toast(t(email ? 'accountSettings.invalidEmail' : 'accountSettings.emailPlaceholder'));
    await saved(userApi.sendBindEmailCode(email));
    // Who has corrected the address meanwhile needs a code there.
    return typedEmail.current === change.email;
  }

  const handleConfirm = () =>
    attempt(async () => {
      if (!email || !code) return toast(t('accountSettings.codePlaceholder'));
      const token = await tokenManager.getToken();
      const isNew = async () => (email !== present && (await isBound(email))) || undefined;
      await savedOrFound(userApi.bindEmail({ email, code }), isNew);
      await rememberEmail(token, email);
      onBound(email);
    });

  return (
    <StepForm
      hint={present && t('accountSettings.newEmailLabel')}
      confirmText={t('accountSettings.confirm')}
      busy={confirming}
      onConfirm={handleConfirm}
      onCancel={() => change.goTo('closed')}
    >
      <TextInput
        framed
        label={t('accountSettings.emailPlaceholder')}
        placeholder={t('accountSettings.emailPlaceholder')}
        value={change.email}
        onChangeText={(typed) => {
          typedEmail.current = typed;
          change.type({ email: typed });
        }}
        readOnly={confirming}
        keyboardType="email-address"
        autoComplete="email"
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus
      />
      <CodeField
        placeholder={t('accountSettings.codePlaceholder')}
        change={change}
        disabled={confirming}
        onSend={handleSendCode}
        onSubmit={handleConfirm}
      />
    </StepForm>
  );
}

async function isBound(email: string): Promise<boolean> {
  const { data } = await userApi.getProfile();
  return data?.email?.toLowerCase() === email.toLowerCase();
}

async function rememberEmail(token: string | null, email: string) {
  const isKnown = await stored.userInfo.get().catch(() => null);
  if (isKnown) await rememberProfile(token, (known) => ({ ...known, email }));
}

interface StepFormProps {
  hint?: string;
  confirmText: string;
  busy: boolean;
  onConfirm: () => void;
  onCancel: () => void;
  children: ReactNode;
}

function StepForm({ hint, confirmText, busy, onConfirm, onCancel, children }: StepFormProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.form}>
      {hint && <Text variant="secondary">{hint}</Text>}
      {children}
      <Button title={confirmText} busy={busy} onPress={onConfirm} />
      <Button title={t('common.cancel')} variant="quiet" disabled={busy} onPress={onCancel} />
    </View>
  );
}

interface CodeFieldProps extends StepProps {
  placeholder: string;
  disabled: boolean;
  /** Answers with nothing when no code was asked for. */
  onSend: () => Promise<unknown>;
  onSubmit: () => void;
}

/** The code from the mail, and the button that has it sent. */
function CodeField({ placeholder, change, disabled, onSend, onSubmit }: CodeFieldProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [seconds, startCountdown] = useCountdown();
  const [sending, attempt] = useStep();
  return (
    <View style={styles.codeRow}>
      <TextInput
        framed
        label={placeholder}
        placeholder={placeholder}
        value={change.code}
        onChangeText={(code) => change.type({ code })}
        readOnly={disabled}
        onSubmitEditing={onSubmit}
        keyboardType="number-pad"
        autoComplete="one-time-code"
        maxLength={CODE_LENGTH}
        style={[styles.code, { flexBasis: widthOf(placeholder) }]}
      />
      <Button
        title={seconds ? t('accountSettings.resendAfter', { seconds }) : t('accountSettings.getCode')}
        variant="secondary"
        busy={sending}
        disabled={seconds > 0}
        onPress={() =>
          attempt(async () => {
            if (await onSend()) startCountdown();
          })
        }
        style={styles.send}
      />
    </View>
  );
}

/** About as wide as the field must be to show it; beside a button that leaves less, the field takes the line for itself. */
const widthOf = (placeholder: string) => 36 + placeholder.length * (/[^\0-\xff]/.test(placeholder) ? 16 : 8);

const useStyles = makeStyles((theme) => ({
  form: {
    gap: 12,
    marginHorizontal: 16,
    paddingTop: 12,
    paddingBottom: 4,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
  codeRow: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  code: { flexGrow: 1, flexShrink: 1, minWidth: 0 },
  send: { flexGrow: 1, paddingHorizontal: 12 },
}));
