import { ChipsRow, Section, SwitchRow } from '@/ui/controls/form';
import { useFont, type FontMode } from '@/ui/providers/font';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { confirm, toastError, toastSuccess } from '@/utils/dialogs';

export function ThemeSettings() {
  const { t } = useLanguage();
  const { themeMode, actualTheme, setThemeMode } = useTheme();
  return (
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
  );
}

/** Each font shows its name in its own letters, as soon as the phone has it. */
export function FontSettings() {
  const { t } = useLanguage();
  const { fontMode, fontOptions, isPreparingCustomFonts, setFontMode, clearCustomFonts } = useFont();

  async function choose(mode: FontMode) {
    if (mode !== fontMode && !(await setFontMode(mode))) toastError(t('common.networkError'));
  }

  async function clearFontFiles() {
    const question = { title: t('settings.clearFontFiles'), message: t('settings.clearFontFilesConfirm') };
    if (!(await confirm({ ...question, destructive: true }))) return;
    if (await clearCustomFonts()) toastSuccess(t('settings.fontFilesCleared'));
    else toastError(t('errors.unknown'));
  }

  return (
    <Section
      title={t('settings.font')}
      action={{
        title: t('settings.clearFontFiles'),
        icon: 'trash-outline',
        destructive: true,
        disabled: isPreparingCustomFonts,
        onPress: clearFontFiles,
      }}
    >
      <ChipsRow
        label={t('settings.font')}
        hidesLabel
        description={t(isPreparingCustomFonts ? 'settings.fontDownloading' : 'settings.fontHint')}
        busy={isPreparingCustomFonts}
        value={fontMode}
        onChange={choose}
        options={fontOptions.map(({ mode, labelKey, fontFamily, requiresDownload, isReady }) => ({
          value: mode,
          label: t(labelKey),
          fontFamily: isReady ? (fontFamily ?? null) : undefined,
          faded: requiresDownload && !isReady,
        }))}
      />
    </Section>
  );
}

export function LanguageSettings() {
  const { t, languageMode, currentLanguage, languages, setLanguageMode } = useLanguage();
  return (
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
  );
}
