import { Button } from '@/ui/controls/button';
import { ChipsRow, Section, SwitchRow } from '@/ui/controls/form';
import { Screen } from '@/ui/controls/screen';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { signOut } from '@/utils/account/sign-in';
import { confirm } from '@/utils/dialogs';
import { tokenManager } from '@/utils/http/request';
import { useLoad } from '@/utils/shell/use-load';

export default function SettingsScreen() {
  const { t, languageMode, currentLanguage, languages, setLanguageMode } = useLanguage();
  const { themeMode, actualTheme, setThemeMode } = useTheme();
  const { data: token } = useLoad(tokenManager.getToken);

  async function leave() {
    const title = t('profile.logout');
    if (await confirm({ title, message: t('profile.logoutConfirm'), confirmText: title, destructive: true })) {
      await signOut();
    }
  }

  return (
    <Screen title={t('settings.title')} contentStyle={{ gap: 24 }}>
      <Section title={t('settings.theme')}>
        <SwitchRow
          label={t('settings.themeAuto')}
          value={themeMode === 'auto'}
          onChange={(isAuto) => setThemeMode(isAuto ? 'auto' : actualTheme)}
        />
        {themeMode !== 'auto' && (
          <ChipsRow
            label={t('settings.theme')}
            hidesLabel
            value={themeMode}
            onChange={setThemeMode}
            options={[
              { value: 'light', label: t('settings.themeLight') },
              { value: 'dark', label: t('settings.themeDark') },
            ]}
          />
        )}
      </Section>
      <Section title={t('settings.language')}>
        <SwitchRow
          label={t('settings.languageAuto')}
          description={t('settings.languageAutoHint')}
          value={languageMode === 'auto'}
          onChange={(isAuto) => setLanguageMode(isAuto ? 'auto' : currentLanguage)}
        />
        {languageMode !== 'auto' && (
          <ChipsRow
            label={t('settings.language')}
            hidesLabel
            value={languageMode}
            onChange={setLanguageMode}
            options={languages.map(({ code, nativeName }) => ({ value: code, label: nativeName }))}
          />
        )}
      </Section>
      {token && <Button title={t('profile.logout')} variant="destructive" onPress={leave} />}
    </Screen>
  );
}
