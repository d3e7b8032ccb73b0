import { router } from 'expo-router';
import { documentsApi, normalizeDocumentId, type DocumentRecord } from '@/api/documents';
import type { TextKey } from '@/i18n/texts';
import { HintCard } from '@/ui/controls/hint-card';
import { PagedList } from '@/ui/controls/paged-list';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import type { Theme } from '@/ui/providers/palette';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { toastInfo } from '@/utils/dialogs';
import { formatFileSize } from '@/utils/documents/display';
import { normalizeMyDocumentsRes } from '@/utils/documents/my-documents';
import { useHandedIn } from '@/utils/documents/upload';
import { usePagedList, type PagedListLoad } from '@/utils/shell/use-paged-list';
import { useListStyle } from './list-style';
import { toPageReply } from './page-reply';
import { ShelfRow } from './shelf-row';
import { kindOf, titleOf } from './texts';

const STATES: Partial<Record<number, { text: TextKey; color: keyof Theme }>> = {
  0: { text: 'documents.statusPending', color: 'warning' },
  1: { text: 'documents.statusPublished', color: 'success' },
  2: { text: 'documents.statusOff', color: 'textSecondary' },
  3: { text: 'documents.statusRemoved', color: 'textSecondary' },
};
const PUBLISHED = 1;
const REMOVED = 3;

export const useMyUploads = () =>
  usePagedList(
    async (current, pageSize) =>
      toPageReply(await documentsApi.getMyDocuments({ current, pageSize }), normalizeMyDocumentsRes),
    { deps: [useHandedIn()], idOf: ({ _id }) => normalizeDocumentId(_id), needsAccount: true },
  );

/** What the student has shared, and what became of it. */
export function MyUploads({ uploads }: { uploads: PagedListLoad<DocumentRecord> }) {
  const { t } = useLanguage();
  return (
    <PagedList
      list={uploads}
      keyExtractor={({ _id }) => normalizeDocumentId(_id)}
      renderItem={({ item }) => <UploadRow document={item} />}
      empty={
        <HintCard
          picture="folder-open"
          text={t('documents.noDocuments')}
          hint={t('documents.getPointsWays')}
          action={{ title: t('documents.uploadDocument'), onPress: () => router.navigate('/document-upload') }}
        />
      }
      contentContainerStyle={useListStyle()}
    />
  );
}

function UploadRow({ document }: { document: DocumentRecord }) {
  const { t, currentLanguage } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const { _id, status, audit_reason, ext, file_size, download_count } = document;
  const count = download_count ?? 0;
  const state = STATES[status ?? -1];
  const stateText = state ? t(state.text) : '-';
  const reason = status === REMOVED && audit_reason && t('common.labelled', { label: t('documents.rejectReason'), value: audit_reason });

  const open = () =>
    status === PUBLISHED
      ? router.navigate({ pathname: '/document-detail', params: { id: normalizeDocumentId(_id) } })
      : toastInfo(t('documents.onlyPublishedCanView'));

  return (
    <ShelfRow
      ext={ext}
      title={titleOf(document, currentLanguage)}
      hint={reason ? `${stateText}, ${reason}` : stateText}
      facts={`${kindOf(document)} · ${formatFileSize(file_size, currentLanguage)} · ${count} ${t('documents.downloadCount', { count })}`}
      onPress={open}
    >
      <Text style={styles.quiet}>
        {t('common.labelled', { label: t('documents.status'), value: '' })}
        <Text style={[styles.state, { color: theme[state?.color ?? 'textSecondary'] }]}>{stateText}</Text>
      </Text>
      {reason && (
        <Text numberOfLines={2} style={styles.quiet}>
          {reason}
        </Text>
      )}
    </ShelfRow>
  );
}

const useStyles = makeStyles((theme) => ({
  quiet: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  state: { fontWeight: '600' },
}));
