import { router } from 'expo-router';
import { useEffect } from 'react';
import { BackHandler, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { AgreementType } from '@/api/agreements';
import { Button } from '@/ui/controls/button';
import { Mascot } from '@/ui/controls/mascot';
import { Pressable } from '@/ui/controls/pressable';
import { SoftGround } from '@/ui/controls/soft-ground';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { Alert } from '@/utils/dialogs';
import { setPrivacyConsentAcceptedAsync } from '@/utils/shell/consent';
import { useBusy } from '@/utils/shell/use-busy';
import { leaveApp } from './leave-app';

interface PrivacyConsentModalProps {
  /** The consent is stored; the app may open. */
  onAccepted?: () => void;
  showAgreementLinks?: boolean;
}

const read = (type: AgreementType) => router.push(`/agreement?type=${type}`);

/** The privacy notice of a first start. Without an answer there is no way past it. */
export function PrivacyConsentModal({ onAccepted, showAgreementLinks = true }: PrivacyConsentModalProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const [busy, run] = useBusy();

  useEffect(() => {
    const back = BackHandler.addEventListener('hardwareBackPress', () => true);
    return () => back.remove();
  }, []);

  const accept = () =>
    run(() =>
      setPrivacyConsentAcceptedAsync().then(() => onAccepted?.(), () =>
        Alert.alert(t('common.error'), t('privacyConsent.saveFailed')),
      ),
    );

  const decline = () =>
    Alert.alert(t('privacyConsent.disagreeTitle'), t('privacyConsent.disagreeMessage'), [
      { text: t('privacyConsent.viewPrivacyPolicy'), onPress: () => read('privacy') },
      { text: t('common.confirm'), style: 'destructive', onPress: leaveApp },
    ]);

  const link = (title: string, type: AgreementType) => (
    <Pressable label={title} role="link" style={styles.link} onPress={() => read(type)}>
      <Text style={styles.linkText}>{title}</Text>
    </Pressable>
  );

  return (
    <View style={[styles.screen, { paddingTop: insets.top + 16, paddingBottom: insets.bottom + 16 }]}>
      <SoftGround />
      <View style={styles.card} role="dialog" aria-modal aria-label={t('privacyConsent.title')}>
        <ScrollView persistentScrollbar style={styles.scroll} contentContainerStyle={styles.content}>
          <View style={styles.mascot}>
            <Mascot mood="guest" size={88} />
          </View>
          <Text variant="title" role="heading" style={styles.title}>
            {t('privacyConsent.title')}
          </Text>
          <Text style={styles.description}>{t('privacyConsent.desc')}</Text>
          {showAgreementLinks && (
            <View style={styles.links}>
              <View style={styles.row}>
                {link(t('privacyConsent.viewUserAgreement'), 'user_agreement')}
                <Text variant="secondary">{t('login.and')}</Text>
                {link(t('privacyConsent.viewPrivacyPolicy'), 'privacy')}
              </View>
              {link(t('privacyConsent.viewPersonalInformationCollectionList'), 'personal_information_collection_list')}
              {link(t('privacyConsent.viewThirdPartySharingList'), 'third_party_sharing_list')}
            </View>
          )}
          <Text variant="caption">{t('privacyConsent.tip')}</Text>
        </ScrollView>
        <View style={styles.footer}>
          <Button
            title={t('privacyConsent.disagreeAndExit')}
            variant="secondary"
            size="small"
            disabled={busy}
            onPress={decline}
            style={styles.button}
          />
          <Button
            title={t('privacyConsent.agree')}
            size="small"
            busy={busy}
            onPress={accept}
            style={styles.button}
          />
        </View>
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 24,
    backgroundColor: theme.background,
  },
  card: {
    width: '100%',
    maxWidth: 420,
    maxHeight: '85%',
    borderRadius: 20,
    backgroundColor: theme.card,
    overflow: 'hidden',
  },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { padding: 20, gap: 12 },
  mascot: { alignSelf: 'center' },
  title: { textAlign: 'center' },
  description: { fontSize: 15, lineHeight: 24, color: theme.textSecondary },
  links: { alignItems: 'flex-start' },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6 },
  link: { minHeight: 44, justifyContent: 'center', paddingVertical: 8 },
  linkText: { fontSize: 14, lineHeight: 20, color: theme.brandText },
  footer: {
    flexDirection: 'row',
    gap: 12,
    padding: 16,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
  button: { flex: 1, paddingHorizontal: 8 },
}));
