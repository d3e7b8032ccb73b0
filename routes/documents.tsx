import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { documentsApi, normalizeDocumentId, type DocumentRecord } from '@/api/documents';
import { BackButton, RoundButton } from '@/ui/controls/back-button';
import { HintCard } from '@/ui/controls/hint-card';
import { Icon } from '@/ui/controls/icon';
import { PagedList } from '@/ui/controls/paged-list';
import { Pressable } from '@/ui/controls/pressable';
import { Screen } from '@/ui/controls/screen';
import { HEADER_ROW } from '@/ui/controls/stack-header';
import { Text } from '@/ui/controls/text';
import { DocumentCard } from '@/ui/documents/document-card';
import { DocumentFilters } from '@/ui/documents/filters';
import { GlowSearchBar } from '@/ui/documents/glow-search-bar';
import { toPageReply } from '@/ui/documents/page-reply';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { ensureSignedIn } from '@/utils/account/access';
import { toastInfo } from '@/utils/dialogs';
import { normalizeMyDocumentsRes } from '@/utils/documents/my-documents';
import { savedList } from '@/utils/http/saved';
import { useSessionNumber } from '@/utils/http/session';
import { goBack } from '@/utils/shell/go-back';
import { useLoad } from '@/utils/shell/use-load';
import { usePagedList } from '@/utils/shell/use-paged-list';
import { stored } from '@/utils/storage/stored';
import { getReferencedId } from '@/utils/timetable/rows';

const PAGE_SIZE = 20;

/** The shelf of documents that students have shared. */
export default function DocumentsScreen() {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  /** Prices, and what a school keeps to itself, are another student's after signing in. */
  const session = useSessionNumber();
  const student = useLoad(() => stored.userInfo.get(), [session]);
  const categories = useLoad(() => savedList(documentsApi.getDocumentCategories()));

  const [typed, setTyped] = useState('');
  const [keyword, setKeyword] = useState('');
  const [category, setCategory] = useState('');
  const [onlySchool, setOnlySchool] = useState(false);
  const schoolId = getReferencedId(student.data?.school_id) || undefined;
  const mySchool = onlySchool && !!schoolId;

  const documents = usePagedList(
    async (current, pageSize) => {
      const filters = {
        ...(category && { category }),
        ...(keyword && { title: keyword }),
        ...(mySchool && { school_id: schoolId }),
      };
      return toPageReply(await documentsApi.getDocuments({ current, pageSize, ...filters }), normalizeMyDocumentsRes);
    },
    {
      deps: [category, keyword, mySchool && schoolId, currentLanguage, session],
      idOf: ({ _id }) => normalizeDocumentId(_id),
      pageSize: PAGE_SIZE,
    },
  );

  function reload() {
    documents.reload();
    if (!categories.data) categories.reload();
  }

  async function switchSchool() {
    if (schoolId) setOnlySchool(!onlySchool);
    else if (await ensureSignedIn()) toastInfo(t('errors.schoolNotSelected'));
  }

  function forgetSearch() {
    setTyped('');
    setKeyword('');
  }

  const open = ({ _id }: DocumentRecord) =>
    router.navigate({ pathname: '/document-detail', params: { id: normalizeDocumentId(_id) } });

  return (
    <Screen soft scroll={false}>
      {/* The search stands where other screens have their name, which is only read aloud here. */}
      <Text role="heading" style={styles.name}>
        {t('documents.title')}
      </Text>
      <View style={styles.top}>
        <BackButton onPress={goBack} />
        <GlowSearchBar
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={() => setKeyword(typed.trim())}
          onClear={forgetSearch}
          placeholder={t('common.search')}
        />
        <RoundButton icon="person-outline" label={t('documents.myDocuments')} onPress={() => router.navigate('/my-documents')} />
      </View>
      <DocumentFilters
        categories={categories.data ?? []}
        category={category}
        onCategory={setCategory}
        mySchool={mySchool}
        onMySchool={switchSchool}
      />
      {keyword !== '' && (
        <Pressable label={`${t('common.delete')}: ${keyword}`} onPress={forgetSearch} style={styles.keyword}>
          <View style={styles.keywordFace}>
            <Text numberOfLines={1} style={styles.keywordText}>
              {keyword}
            </Text>
            <Icon name="close" size={18} color="brandText" />
          </View>
        </Pressable>
      )}
      <PagedList
        list={{ ...documents, reload }}
        keyExtractor={({ _id }) => normalizeDocumentId(_id)}
        renderItem={({ item }) => <DocumentCard document={item} open={open} />}
        empty={<HintCard picture="folder-open" text={t('documents.noDocuments')} />}
        // Cards hold much: they are drawn well before they are reached, and few at once, so that the scroll never waits.
        windowSize={7}
        maxToRenderPerBatch={2}
        contentContainerStyle={styles.list}
      />
      <Pressable
        label={t('documents.uploadDocument')}
        onPress={() => router.navigate('/document-upload')}
        style={[styles.upload, { bottom: Math.max(insets.bottom, 16) + 16 }]}
      >
        <Icon name="cloud-upload" size={28} color="onBrand" />
      </Pressable>
    </Screen>
  );
}

const useStyles = makeStyles((theme) => ({
  /** A phone's screen reader passes by what is wholly transparent. */
  name: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', color: 'transparent' },
  /** In the row that other screens have their header in. */
  top: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: HEADER_ROW,
    marginTop: -HEADER_ROW,
    paddingHorizontal: 16,
    zIndex: 1,
  },
  keyword: { alignSelf: 'flex-start', maxWidth: '60%', minHeight: 44, marginLeft: 16, justifyContent: 'center' },
  keywordFace: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderRadius: 12,
    backgroundColor: theme.brandSoft,
  },
  keywordText: { flexShrink: 1, fontSize: 14, lineHeight: 20, fontWeight: '600', color: theme.brandText },
  /** Below the last card there is room for the round button. */
  list: { flexGrow: 1, paddingHorizontal: 16, paddingTop: 8, paddingBottom: 100, width: '100%', maxWidth: 720, alignSelf: 'center' },
  upload: {
    position: 'absolute',
    right: 16,
    width: 56,
    height: 56,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.brandFill,
    boxShadow: '0 6px 18px rgba(22, 119, 255, 0.35)',
  },
}));
