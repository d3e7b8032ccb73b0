import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { Screen } from '@/ui/controls/screen';
import { MyDownloads } from '@/ui/documents/my-downloads';
import { MyPoints } from '@/ui/documents/my-points';
import { MyTabs, type MyTab } from '@/ui/documents/my-tabs';
import { MyUploads, useMyUploads } from '@/ui/documents/my-uploads';
import { useLanguage } from '@/ui/providers/language';

/** What belongs to the student in the library: uploads, points, and the files on this phone. */
export default function MyDocumentsScreen() {
  const { t } = useLanguage();
  const params = useLocalSearchParams<{ tab?: string }>();
  const [tab, setTab] = useState<MyTab>(params.tab === 'contribution' ? 'points' : 'uploads');
  const uploads = useMyUploads();
  return (
    <Screen soft scroll={false} title={t('documents.myDocuments')}>
      <MyTabs tab={tab} onChange={setTab} />
      {tab === 'uploads' && <MyUploads uploads={uploads} />}
      {tab === 'points' && <MyPoints />}
      {tab === 'downloads' && <MyDownloads />}
    </Screen>
  );
}
