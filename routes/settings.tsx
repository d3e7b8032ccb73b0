import { router } from 'expo-router';
import { ActionRow, Section } from '@/ui/controls/form';
import { Menu, MenuItem } from '@/ui/controls/menu';
import { Screen } from '@/ui/controls/screen';
import { useLanguage } from '@/ui/providers/language';
import { AppFooter } from '@/ui/support/app-footer';
import { HapticSettings, TabSettings } from '@/ui/support/behaviour-settings';
import { CacheItem } from '@/ui/support/cache-item';
import { FontSettings, LanguageSettings, ThemeSettings } from '@/ui/support/look-settings';
import { UpdateItem } from '@/ui/support/update-item';
import { ensureSignedIn } from '@/utils/account/access';
import { signOut } from '@/utils/account/sign-in';
import { confirm, toastError } from '@/utils/dialogs';
import { tokenManager, useSessionNumber } from '@/utils/http/session';
import { useLoad } from '@/utils/shell/use-load';
import { hasUnsent } from '@/utils/timetable/unsent';

export default function SettingsScreen() {
  const { t } = useLanguage();
  const { data: token } = useLoad(tokenManager.getToken, [useSessionNumber()]);

  async function openAccount() {
    if (await ensureSignedIn({ silent: true })) router.navigate('/account-settings');
  }

  async function leave() {
    const confirmText = t('profile.logout');
    const title = (await hasUnsent()) ? t('schedule.settings.unsavedDisplaySettingsTitle') : confirmText;
    const question = { title, message: t('profile.logoutConfirm'), confirmText, destructive: true };
    if (await confirm(question)) await signOut().catch(() => toastError(t('errors.unknown')));
  }

  return (
    <Screen title={t('settings.title')} soft contentStyle={{ gap: 24 }}>
      <ThemeSettings />
      <FontSettings />
      <Menu>
        <MenuItem icon="shield-checkmark" color="#1677ff" title={t('settings.account')} onPress={openAccount} />
        <MenuItem
          icon="grid"
          color="#14b8a6"
          title={t('settings.widgets')}
          value={t('settings.widgetsDesc')}
          onPress={() => router.navigate('/widget-settings')}
        />
      </Menu>
      <LanguageSettings />
      <HapticSettings />
      <TabSettings />
      <Menu>
        <CacheItem />
        <UpdateItem />
        <MenuItem
          icon="bulb"
          color="#a855f7"
          title={t('profile.featureSubmit')}
          value={t('profile.featureSubmitDesc')}
          onPress={() => router.navigate('/help-feedback?type=feature')}
        />
        <MenuItem
          icon="information-circle"
          color="#7c8494"
          title={t('profile.about')}
          onPress={() => router.navigate('/about')}
        />
      </Menu>
      {token && (
        <Section>
          <ActionRow title={t('profile.logout')} destructive onPress={leave} />
        </Section>
      )}
      <AppFooter />
    </Screen>
  );
}
