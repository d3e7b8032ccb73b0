import { useLocalSearchParams } from 'expo-router';
import { useEffect, useState } from 'react';
import { LoadHint } from '@/ui/controls/load-hint';
import { Screen } from '@/ui/controls/screen';
import { Tabs } from '@/ui/controls/tabs';
import { useLanguage } from '@/ui/providers/language';
import { MyRecords } from '@/ui/support/my-records';
import { RecordSheet } from '@/ui/support/record-sheet';
import { SupportForm } from '@/ui/support/support-form';
import { TipCard } from '@/ui/support/tip-card';
import { useRecordDetail } from '@/ui/support/use-record-detail';
import { useRecords } from '@/ui/support/use-records';
import { useLeftSupport, useSupportForm } from '@/ui/support/use-support-form';
import { useTicketReply } from '@/ui/support/use-ticket-reply';
import { trackEvent } from '@/utils/shell/analytics';
import { readTopic, TOPICS, type SupportTopic } from '@/utils/support/forms';

/** Where a student writes to us, and reads what became of it. */
export default function HelpFeedbackScreen() {
  const { t } = useLanguage();
  const params = useLocalSearchParams<{ type?: string | string[]; source?: string | string[] }>();
  const asked = readTopic([params.type].flat()[0]);
  const source = [params.source].flat()[0];
  const [last, setLast] = useState(asked);
  const [topic, setTopic] = useState(asked);
  // Another link may lead here while the page is open.
  if (asked !== last) {
    setLast(asked);
    setTopic(asked);
  }

  useEffect(() => {
    if (source) trackEvent('feedback_page_opened', { source });
  }, [source]);

  const records = useRecords(topic);
  const left = useLeftSupport(topic);
  const { detail, open, close, update } = useRecordDetail(left.typed?.ticket);
  const reply = useTicketReply(detail, left, (ticket) => {
    update(ticket);
    records.renew();
  });
  const form = useSupportForm(topic, records, left, reply.isUnsent);
  const { tipTitle, tip } = TOPICS[topic];
  const tabs = (Object.keys(TOPICS) as SupportTopic[]).map((value) => ({ value, label: t(TOPICS[value].tab) }));

  return (
    <Screen title={t('feedback.title')} soft>
      <Tabs tabs={tabs} value={topic} onChange={setTopic} />
      <TipCard title={t(tipTitle)} text={t(tip)} />
      {records.guest ? (
        <LoadHint state={records} />
      ) : (
        <>
          <SupportForm topic={topic} form={form} />
          <MyRecords topic={topic} records={records} onOpen={open} />
        </>
      )}
      <RecordSheet detail={detail} onClose={close} reply={reply} />
    </Screen>
  );
}
