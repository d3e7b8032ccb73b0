import { View } from 'react-native';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';

/** The same for everybody. */
const MOTTO = '把时间留给喜欢的事';

export function AppFooter() {
  const { t, currentLanguage } = useLanguage();
  const notices = [currentLanguage === 'zh-CN' && t('settings.icpLicense'), t('settings.copyright')];
  return (
    <View style={{ gap: 4 }}>
      <Text variant="secondary" style={{ textAlign: 'center' }}>
        {MOTTO}
      </Text>
      <Text variant="caption" style={{ textAlign: 'center' }}>
        {notices.filter(Boolean).join(' | ')}
      </Text>
    </View>
  );
}
