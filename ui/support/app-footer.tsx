import { router } from 'expo-router';
import { Pressable } from 'react-native';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { Alert, toastError } from '@/utils/dialogs';
import { grantDebugAccess, verifyDebugPassword } from '@/utils/support/debug-access';

/** The same for everybody. */
const MOTTO = '把时间留给喜欢的事';

/** Held for a while, it asks those who know the day's password into the debug page; to everybody else it is a text. */
export function AppFooter() {
  const { t, currentLanguage } = useLanguage();
  const notices = [currentLanguage === 'zh-CN' && t('settings.icpLicense'), t('settings.copyright')];

  function enter(typed = '') {
    if (!verifyDebugPassword(typed)) return toastError(t('settings.debugPasswordIncorrect'));
    grantDebugAccess();
    router.push('/debug');
  }

  const askForPassword = () =>
    Alert.prompt(
      t('settings.debugPageTitle'),
      t('settings.debugPasswordPrompt'),
      [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('common.confirm'), onPress: enter },
      ],
      'secure-text',
    );

  return (
    <Pressable
      accessible={false}
      focusable={false}
      tabIndex={-1}
      delayLongPress={800}
      onLongPress={askForPassword}
      style={{ gap: 4 }}
    >
      <Text variant="secondary" style={{ textAlign: 'center' }}>
        {MOTTO}
      </Text>
      <Text variant="caption" style={{ textAlign: 'center' }}>
        {notices.filter(Boolean).join(' | ')}
      </Text>
    </Pressable>
  );
}
