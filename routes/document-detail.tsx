import { Stack, useIsFocused, useLocalSearchParams } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { View, type ScrollView } from 'react-native';
import { documentsApi, isDocumentId, normalizeDocumentId, type DocumentRecord } from '@/api/documents';
import { BackButton } from '@/ui/controls/back-button';
import { Icon, type IconName } from '@/ui/controls/icon';
import { LoadHint } from '@/ui/controls/load-hint';
import { Pressable } from '@/ui/controls/pressable';
import { Screen } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { CommentsCard } from '@/ui/documents/comments-card';
import { DocumentBar } from '@/ui/documents/document-bar';
import { DocumentFacts } from '@/ui/documents/document-facts';
import { DocumentHeader } from '@/ui/documents/document-header';
import { PreviewPages } from '@/ui/documents/preview-pages';
import { ReportCard, type Report } from '@/ui/documents/report-card';
import { descriptionOf } from '@/ui/documents/texts';
import { useComments } from '@/ui/documents/use-comments';
import { useShare } from '@/ui/documents/use-share';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { Alert } from '@/utils/dialogs';
import { findFile, useFile } from '@/utils/documents/downloads';
import { noReply, type RequestError } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { tokenManager, useSessionNumber } from '@/utils/http/session';
import { goBack } from '@/utils/shell/go-back';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useLoad } from '@/utils/shell/use-load';

/** `null` for a guest who doesn't find it: a classmate's link may lead to what only their school sees. */
async function loadDocument(id: string): Promise<DocumentRecord | null> {
  try {
    const { data } = await saved(documentsApi.getDocumentById(id));
    // An id comes by a link, and may name something else on the server.
    if (!isDocumentId(normalizeDocumentId(data?._id))) throw noReply();
    return data;
  } catch (error) {
    if ((error as RequestError).response?.status === 404 && !(await tokenManager.getToken())) return null;
    throw error;
  }
}

/** One document: what it is, what it costs, its first pages, and what others say about it. */
export default function DocumentDetailScreen() {
  const { t, currentLanguage } = useLanguage();
  const params = useLocalSearchParams<{ id?: string | string[] }>();
  const id = [params.id].flat()[0] ?? '';
  const isKnown = isDocumentId(id);
  const document = useLoad(async () => (isKnown ? loadDocument(id) : new Promise<never>(() => {})), [id]);
  // A slow answer still counts: the page offers another try until it comes.
  const isLate = (document.error as RequestError | undefined)?.code === 'ECONNABORTED';
  const isMissing = !document.data && !!document.error && !isLate;
  const session = useSessionNumber();
  // Meanwhile the phone is asked: the page opens with the right button, and a guest who signs in finds what they have paid for.
  useEffect(() => void findFile(id), [id, session]);

  // Who signs in has a price of their own, and another language its words; what they have typed here stays, also while they
  // are signed out.
  const reader = `${session} ${currentLanguage}`;
  const lastReader = useRef(reader);
  const reloadForReader = useEffectEvent(async () => {
    if (await tokenManager.getToken()) document.renew();
  });
  useEffect(() => {
    if (lastReader.current !== reader) void reloadForReader();
    lastReader.current = reader;
  }, [reader]);

  // Another document may have been opened above this one meanwhile.
  const isInFront = useIsFocused();
  const tellMissing = useEffectEvent(() =>
    Alert.alert(t('common.error'), t('common.loadFailed'), [{ text: t('common.confirm'), onPress: goBack }], { onDismiss: goBack }),
  );
  useEffect(() => {
    if (isMissing && isInFront) tellMissing();
  }, [isMissing, isInFront]);

  if (!document.data) {
    return (
      <Screen soft title={t('documents.documentDetail')}>
        <WayBack />
        {!isMissing && <LoadHint state={{ ...document, guest: document.data === null }} />}
      </Screen>
    );
  }
  return <Document document={document.data} renew={document.renew} />;
}

const WayBack = () => <Stack.Screen options={{ headerLeft: () => <BackButton onPress={goBack} /> }} />;

function Document({ document, renew }: { document: DocumentRecord; renew: () => void }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const id = normalizeDocumentId(document._id);
  const comments = useComments(id);
  const share = useShare(document);
  const { typed, reopen } = useLeftForm<{ report: Report }>();
  const [reports, setReports] = useState(!!typed?.report);
  const page = useRef<ScrollView>(null);
  const commentsAt = useRef(0);
  const showComments = () => page.current?.scrollTo({ y: commentsAt.current - 12 });
  const description = descriptionOf(document, currentLanguage);

  const file = useFile(id);
  // It may have been paid for, when a download broke off or the file is gone: the server says what the next try costs.
  const place = useRef(file?.at);
  const askPrice = useEffectEvent(renew);
  useEffect(() => {
    if ((place.current === 'way' || place.current === 'phone') && file?.at === 'server') askPrice();
    place.current = file?.at;
  }, [file?.at]);

  return (
    <Screen
      soft
      title={t('documents.documentDetail')}
      headerRight={() => (
        <View style={styles.actions}>
          <HeaderAction icon="share-outline" label={t('documents.shareDocument')} onPress={share} />
          <HeaderAction icon="ellipsis-horizontal" label={t('documents.reportDocument')} onPress={() => setReports(true)} />
        </View>
      )}
      footer={<DocumentBar document={document} file={file} comments={comments} onCommented={showComments} />}
      scrollRef={page}
    >
      <WayBack />
      <DocumentHeader document={document} />
      <DocumentFacts document={document} />
      {description !== '' && (
        <View style={styles.card}>
          <Text variant="heading" role="heading">
            {t('documents.documentDescription')}
          </Text>
          <Text selectable style={styles.description}>
            {description}
          </Text>
        </View>
      )}
      {!!document.preview_images?.length && <PreviewPages pictures={document.preview_images} />}
      <View onLayout={({ nativeEvent }) => (commentsAt.current = nativeEvent.layout.y)}>
        <CommentsCard comments={comments} />
      </View>
      <ReportCard
        documentId={id}
        visible={reports}
        onClose={() => setReports(false)}
        typed={typed?.report}
        reopen={(report) => reopen({ report })}
      />
    </Screen>
  );
}

function HeaderAction({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) {
  const styles = useStyles();
  return (
    <Pressable label={label} onPress={onPress} style={styles.action}>
      <Icon name={icon} size={23} />
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  /** The last sign stands above the edge of the cards. */
  actions: { flexDirection: 'row', marginRight: -10 },
  action: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  card: { gap: 6, padding: 16, borderRadius: 16, backgroundColor: theme.card },
  description: { fontSize: 15, lineHeight: 24, color: theme.textSecondary },
}));
