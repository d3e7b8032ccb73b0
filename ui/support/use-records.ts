import { useState } from 'react';
import { useAccountNumber } from '@/utils/http/session';
import { useLoad } from '@/utils/shell/use-load';
import type { SupportTopic } from '@/utils/support/forms';
import { loadRecords, type SupportRecord } from '@/utils/support/records';

/** What the student has sent on a topic. Each topic keeps its own list while another one is looked at. */
export function useRecords(topic: SupportTopic) {
  const place = `${useAccountNumber()} ${topic}`;
  const [known, setKnown] = useState<Record<string, SupportRecord[]>>({});
  const load = useLoad(() => loadRecords(topic), [topic], { needsAccount: true });
  if (load.data && known[place] !== load.data) setKnown({ ...known, [place]: load.data });
  return { ...load, data: load.data ?? known[place] };
}
