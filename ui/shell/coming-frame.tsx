import { Stack } from 'expo-router';
import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import type { IconName } from '@/ui/controls/icon';
import { HintCard } from '@/ui/controls/hint-card';
import { AndroidTabBlurTarget, CUSTOM_TAB_BAR_RESERVED_SPACE, type TabName } from '@/ui/controls/tab-bar';
import { useLanguage } from '@/ui/providers/language';

interface FrameProps {
  title: TextKey;
  icon: IconName;
}

/** A stacked page whose content isn't there yet: it says so and offers the way back. */
export function ComingScreen({ title, icon }: FrameProps) {
  const { t } = useLanguage();
  return (
    <>
      <Stack.Screen options={{ title: t(title), headerShown: true }} />
      <HintCard picture={icon} text={t(title)} hint={t('schedule.featureInDev')} />
    </>
  );
}

/** The same for a tab. */
export function ComingTab({ title, icon, name }: FrameProps & { name: TabName }) {
  const { t } = useLanguage();
  return (
    <AndroidTabBlurTarget currentRoute={name}>
      <View style={{ flex: 1, paddingBottom: CUSTOM_TAB_BAR_RESERVED_SPACE }}>
        <HintCard picture={icon} text={t(title)} hint={t('schedule.featureInDev')} />
      </View>
    </AndroidTabBlurTarget>
  );
}
