import { router } from 'expo-router';
import { FlatList } from 'react-native';
import { Button } from '@/ui/controls/button';
import { HintCard } from '@/ui/controls/hint-card';
import { tellPlace } from '@/ui/controls/list-place';
import { LoadHint } from '@/ui/controls/load-hint';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { useLanguage } from '@/ui/providers/language';
import { extensionOf, formatFileSize } from '@/utils/documents/display';
import { getDownloadRecordsList, removeDownloadRecord, type DownloadRecord } from '@/utils/documents/download-records';
import { isLocalFileGone, openLocalFile } from '@/utils/documents/local-documents';
import { formatLocalTime } from '@/utils/documents/my-documents';
import { useLoad } from '@/utils/shell/use-load';
import { useListStyle } from './list-style';
import { ShelfRow } from './shelf-row';

/** Those whose file is surely missing are forgotten. */
async function loadDownloads(): Promise<DownloadRecord[]> {
  const kept: DownloadRecord[] = [];
  for (const record of await getDownloadRecordsList()) {
    if (record.localUri && !(await isLocalFileGone(record.localUri))) kept.push(record);
    else await removeDownloadRecord(record.documentId);
  }
  return kept;
}

/** The documents on this phone; they open without a network. */
export function MyDownloads() {
  const { t } = useLanguage();
  const downloads = useLoad(loadDownloads);
  return (
    <FlatList
      data={downloads.data}
      onLayout={tellPlace}
      keyExtractor={({ documentId }) => documentId}
      renderItem={({ item }) => <DownloadRow record={item} />}
      refreshControl={<PullToRefresh loading={downloads.loading} onRefresh={downloads.reload} />}
      ListEmptyComponent={
        downloads.data ? (
          <HintCard picture="download-outline" text={t('documents.noDownloadedDocuments')} />
        ) : (
          <LoadHint state={downloads} />
        )
      }
      contentContainerStyle={useListStyle()}
    />
  );
}

function DownloadRow({ record }: { record: DownloadRecord }) {
  const { t, currentLanguage } = useLanguage();
  const { documentId, documentTitle, fileName, fileSize, downloadTime, localUri } = record;
  const title = documentTitle || fileName;
  return (
    <ShelfRow
      ext={extensionOf(fileName)}
      title={title}
      facts={`${formatFileSize(fileSize, currentLanguage)} · ${formatLocalTime(downloadTime, currentLanguage)}`}
      onPress={() => router.navigate({ pathname: '/document-detail', params: { id: documentId } })}
    >
      <Button
        variant="soft"
        size="small"
        title={t('documents.openFile')}
        label={`${t('documents.openFile')}: ${title}`}
        onPress={() => openLocalFile(localUri, fileName)}
        style={{ alignSelf: 'flex-start', marginTop: 6 }}
      />
    </ShelfRow>
  );
}
