import { BindingsCard } from '@/ui/account/bindings-card';
import { EmailCard, useEmailChange } from '@/ui/account/email-card';
import { SecurityCard } from '@/ui/account/security-card';
import { useAccount } from '@/ui/account/use-account';
import { LoadHint } from '@/ui/controls/load-hint';
import { Screen } from '@/ui/controls/screen';
import { useLanguage } from '@/ui/providers/language';

/** What opens the account: its address, the other accounts bound to it. And the way to have it closed. */
export default function AccountSettingsScreen() {
  const { t } = useLanguage();
  const account = useAccount();
  const emailChange = useEmailChange();
  const { data: profile, loading, showChange, showBinding } = account;

  return (
    <Screen title={t('accountSettings.title')} soft contentStyle={{ gap: 24 }}>
      {profile || loading ? (
        <>
          <EmailCard profile={profile} change={emailChange} onChange={showChange} />
          <BindingsCard profile={profile} onChange={showBinding} />
        </>
      ) : (
        <LoadHint state={account} />
      )}
      {/* Closing the account needs nothing of what is loaded. */}
      {!account.guest && <SecurityCard profile={profile} loading={loading} />}
    </Screen>
  );
}
