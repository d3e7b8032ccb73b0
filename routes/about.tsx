import { router, type Href } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { appConfigApi } from '@/api/app-config';
import type { TextKey } from '@/i18n/texts';
import { Section, ValueRow } from '@/ui/controls/form';
import { Mascot } from '@/ui/controls/mascot';
import { Screen } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useAppUpdate } from '@/ui/support/use-app-update';
import { WhatsNew } from '@/ui/support/whats-new';
import { serviceAddress } from '@/utils/http/config';
import { openOutside } from '@/utils/shell/open-outside';
import { useLoad } from '@/utils/shell/use-load';
import { builtInLinks, describeApp, getBuiltVersion } from '@/utils/support/about';

const HELP: { title: TextKey; description: TextKey; page: Href }[] = [
  { title: 'profile.faqHelp', description: 'profile.faqHelpDesc', page: '/help' },
  { title: 'profile.feedback', description: 'profile.feedbackDesc', page: '/help-feedback' },
  { title: 'settings.widgets', description: 'settings.widgetsDesc', page: '/widget-settings' },
];

const POLICIES: { title: TextKey; type: string }[] = [
  { title: 'login.userAgreement', type: 'user_agreement' },
  { title: 'login.privacyPolicy', type: 'privacy' },
  { title: 'privacyConsent.personalInformationCollectionList', type: 'personal_information_collection_list' },
  { title: 'privacyConsent.thirdPartySharingList', type: 'third_party_sharing_list' },
];

/** Some names come out of the middle of a sentence. */
const asTitle = (name: string) => name.charAt(0).toUpperCase() + name.slice(1);

/** The app's own page: what it is, which version runs, where to find help and us. */
export default function AboutScreen() {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const { data: about } = useLoad(appConfigApi.getAbout);
  const { progress, busy, check } = useAppUpdate();
  /** The server's description comes after the built-in one, and may be shorter: what stands below doesn't move then. */
  const [room, setRoom] = useState(0);
  const version = getBuiltVersion();
  const links = about?.social_links?.length ? about.social_links : builtInLinks();
  const words = (text = '') => (text.startsWith('aboutPage.') ? t(text as TextKey) : text);

  return (
    <Screen title={t('profile.about')} soft contentStyle={{ gap: 24 }}>
      <View style={styles.card}>
        <Mascot mood="guest" size={84} />
        <Text variant="display" role="heading" style={styles.name}>
          {t('aboutPage.appName')}
        </Text>
        <Text variant="secondary">{version}</Text>
        <View style={[styles.room, { minHeight: room }]} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}>
          <Text style={styles.description}>{describeApp(about?.description_i18n, currentLanguage)}</Text>
        </View>
      </View>
      <Section title={t('aboutPage.versionAndUpdates')}>
        <ValueRow label={t('settings.checkUpdate')} value={progress || version} busy={busy} onPress={check} />
      </Section>
      {links.length > 0 && (
        <Section title={t('aboutPage.followUs')}>
          {links.map(({ title, value, url }) => (
            <ValueRow key={title} label={words(title)} value={words(value)} onPress={() => void openOutside(url)} />
          ))}
        </Section>
      )}
      <Section title={t('aboutPage.helpAndSupport')}>
        {HELP.filter(({ page }) => page !== '/help' || serviceAddress('helpArticleUrl')).map(({ title, description, page }) => (
          <ValueRow key={title} label={t(title)} description={t(description)} onPress={() => router.navigate(page)} />
        ))}
      </Section>
      <Section title={t('aboutPage.policies')}>
        {POLICIES.map(({ title, type }) => (
          <ValueRow
            key={type}
            label={asTitle(t(title))}
            onPress={() => router.navigate({ pathname: '/agreement', params: { type } })}
          />
        ))}
      </Section>
      <WhatsNew />
    </Screen>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { alignItems: 'center', padding: 24, borderRadius: 16, backgroundColor: theme.card },
  name: { marginTop: 12 },
  room: { marginTop: 10, justifyContent: 'center' },
  description: { maxWidth: 280, fontSize: 15, lineHeight: 24, textAlign: 'center' },
}));
