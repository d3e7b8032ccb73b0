import { router } from 'expo-router';
import { Section } from '@/ui/controls/form';
import { Screen } from '@/ui/controls/screen';
import { AddWidgetSection } from '@/ui/home/widgets/add-section';
import { GuideRow } from '@/ui/home/widgets/guide-row';
import { WidgetStyleSection } from '@/ui/home/widgets/style-section';
import { useLanguage } from '@/ui/providers/language';
import { getWidgetHelpUrl } from '@/utils/home/widget-help';
import { serviceAddress } from '@/utils/http/config';

/** The timetable on the phone's home screen: how to get it there, and how it looks. */
export default function WidgetSettingsScreen() {
  const { t, currentLanguage } = useLanguage();
  const help = serviceAddress('widgetHelpUrl');
  const title = t('settings.widgetTutorial');

  function openHelp() {
    const url = getWidgetHelpUrl(help, currentLanguage);
    router.navigate({ pathname: '/explore-webview', params: { url, title, fullScreen: '0' } });
  }

  return (
    <Screen title={t('settings.widgets')} soft contentStyle={{ gap: 24 }}>
      {help && (
        <Section>
          <GuideRow label={title} description={t('settings.widgetTutorialDesc')} onPress={openHelp} />
        </Section>
      )}
      <WidgetStyleSection />
      <AddWidgetSection />
    </Screen>
  );
}
