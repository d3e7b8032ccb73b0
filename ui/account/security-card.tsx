import { setStringAsync } from 'expo-clipboard';
import { userApi, type UserProfile } from '@/api/user';
import { FormRow, Section, ValueRow } from '@/ui/controls/form';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { Alert, confirm, toast } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { useAttempt } from '@/utils/shell/use-attempt';
import { getId } from '@/utils/timetable/rows';

interface SecurityCardProps {
  profile?: UserProfile;
  loading: boolean;
}

/** The account's id, which support asks for, and the request to have it closed. */
export function SecurityCard({ profile, loading }: SecurityCardProps) {
  const { t } = useLanguage();
  const id = getId(profile);
  const [deleting, attempt] = useAttempt({ title: t('settings.deleteAccountFailed') });

  async function copyUserId() {
    if (id && (await setStringAsync(id).catch(() => false))) toast(t('accountSettings.userIdCopied'));
  }

  /** The server closes the account after a review; until then the student stays signed in. */
  const handleDeleteAccount = () =>
    attempt(async () => {
      const question = { title: t('settings.deleteAccount'), message: t('settings.deleteAccountWarning') };
      if (!(await confirm({ ...question, destructive: true }))) return;
      await saved(userApi.requestDeletion());
      Alert.alert(t('settings.deleteAccountSuccess'), t('settings.deleteAccountSuccessMessage'));
    });

  return (
    <Section title={t('accountSettings.accountSecurity')} icon="shield-checkmark-outline">
      {(id || loading) && (
        <Pressable
          label={`${t('accountSettings.copyUserId')}, ${id}`}
          disabled={!id}
          onPress={copyUserId}
        >
          <FormRow icon="finger-print-outline" label={t('accountSettings.userId')}>
            <Text variant="secondary" style={{ flexShrink: 1, textAlign: 'right' }}>
              {shortened(id)}
            </Text>
            <Icon name="copy-outline" color="brandText" />
          </FormRow>
        </Pressable>
      )}
      <ValueRow
        icon="trash-outline"
        label={t('settings.deleteAccount')}
        destructive
        disabled={deleting}
        onPress={handleDeleteAccount}
      />
    </Section>
  );
}

/** Its two ends tell one account from another. */
const shortened = (id: string) => (id.length > 18 ? `${id.slice(0, 8)}…${id.slice(-8)}` : id);
