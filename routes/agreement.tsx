import { useLocalSearchParams } from 'expo-router';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { agreementsApi, type AgreementRecord } from '@/api/agreements';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { Screen } from '@/ui/controls/screen';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { agreementPage } from '@/ui/shell/agreement-page';
import { IsolatedPage } from '@/ui/shell/isolated-page';
import { saved } from '@/utils/http/saved';
import { useLoad } from '@/utils/shell/use-load';

const TITLES = new Map<string, TextKey>([
  ['privacy', 'login.privacyPolicy'],
  ['personal_information_collection_list', 'privacyConsent.personalInformationCollectionList'],
  ['third_party_sharing_list', 'privacyConsent.thirdPartySharingList'],
]);

async function loadAgreement(type: string): Promise<AgreementRecord> {
  const { data, message } = await saved(agreementsApi.getLatestByType(type));
  if (!data) throw new Error(message || translate('errors.unknown'));
  return data;
}

/** One of the legal documents, as last published. Can be read before consent. */
export default function AgreementScreen() {
  const { type = '' } = useLocalSearchParams<{ type?: string }>();
  const wanted = type || 'user_agreement';
  const { t, currentLanguage } = useLanguage();
  const { isDark, theme } = useTheme();
  const { bottom: covered } = useSafeAreaInsets();
  const agreement = useLoad(() => loadAgreement(wanted), [wanted, currentLanguage]);
  const title = agreement.data?.title || t(TITLES.get(wanted) ?? 'login.userAgreement');

  const background = isDark ? theme.background : theme.card;
  const look = { background, text: theme.text, muted: theme.textHint, rule: theme.separator, link: theme.brandText, covered };
  const words = { version: t('agreement.version'), effectiveDate: t('agreement.effectiveDate') };
  return (
    <Screen title={title} state={agreement} scroll={false} contentStyle={{ backgroundColor: background }}>
      {agreement.data && <IsolatedPage html={agreementPage(agreement.data, words, look)} background={background} />}
    </Screen>
  );
}
