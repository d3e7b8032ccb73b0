import { View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Pressable } from '@/ui/controls/pressable';
import { Screen } from '@/ui/controls/screen';
import { AppSwitch } from '@/ui/controls/switch';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { signOut } from '@/utils/account/sign-in';
import { confirm } from '@/utils/dialogs';
import { tokenManager } from '@/utils/http/request';
import { useLoad } from '@/utils/shell/use-load';

export default function SettingsScreen() {
  const { t, languageMode, currentLanguage, languages, setLanguageMode } = useLanguage();
  const { themeMode, actualTheme, setThemeMode } = useTheme();
  const styles = useStyles();
  const { data: token } = useLoad(tokenManager.getToken);

  async function leave() {
    const title = t('profile.logout');
    if (await confirm({ title, message: t('profile.logoutConfirm'), confirmText: title, destructive: true })) {
      await signOut();
    }
  }

  return (
    <Screen title={t('settings.title')}>
      <View style={styles.card}>
        <Text variant="heading">{t('settings.theme')}</Text>
        <AutoRow
          title={t('settings.themeAuto')}
          isAuto={themeMode === 'auto'}
          onChange={(isAuto) => setThemeMode(isAuto ? 'auto' : actualTheme)}
        />
        {themeMode !== 'auto' && (
          <Choices
            chosen={themeMode}
            onChoose={setThemeMode}
            options={[
              { value: 'light', name: t('settings.themeLight') },
              { value: 'dark', name: t('settings.themeDark') },
            ]}
          />
        )}
      </View>
      <View style={styles.card}>
        <Text variant="heading">{t('settings.language')}</Text>
        <AutoRow
          title={t('settings.languageAuto')}
          isAuto={languageMode === 'auto'}
          onChange={(isAuto) => setLanguageMode(isAuto ? 'auto' : currentLanguage)}
        />
        {languageMode !== 'auto' && (
          <Choices
            chosen={languageMode}
            onChoose={setLanguageMode}
            options={languages.map(({ code, nativeName }) => ({ value: code, name: nativeName }))}
          />
        )}
      </View>
      {token && <Button title={t('profile.logout')} variant="destructive" onPress={leave} />}
    </Screen>
  );
}

interface AutoRowProps {
  title: string;
  isAuto: boolean;
  onChange: (isAuto: boolean) => void;
}

function AutoRow({ title, isAuto, onChange }: AutoRowProps) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <Text style={styles.name}>{title}</Text>
      <AppSwitch label={title} value={isAuto} onValueChange={onChange} />
    </View>
  );
}

interface ChoicesProps<Value> {
  chosen: Value;
  options: { value: Value; name: string }[];
  onChoose: (value: Value) => void;
}

function Choices<Value extends string>({ chosen, options, onChoose }: ChoicesProps<Value>) {
  const styles = useStyles();
  return (
    <View style={styles.choices} role="radiogroup">
      {options.map(({ value, name }) => (
        <Pressable
          key={value}
          label={name}
          role="radio"
          checked={value === chosen}
          onPress={() => onChoose(value)}
          style={[styles.choice, value === chosen && styles.chosen]}
        >
          <Text variant="label" style={value === chosen && styles.chosenName}>
            {name}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { backgroundColor: theme.card, borderRadius: 16, padding: 16, gap: 8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  name: { flex: 1, fontSize: 16, lineHeight: 22 },
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  choice: {
    minHeight: 44,
    paddingHorizontal: 16,
    borderRadius: 12,
    justifyContent: 'center',
    backgroundColor: theme.fill,
  },
  chosen: { backgroundColor: theme.brandSoft },
  chosenName: { color: theme.brandText, fontWeight: '600' },
}));
