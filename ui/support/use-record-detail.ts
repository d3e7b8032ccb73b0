import { useNavigation } from 'expo-router';
import { useState } from 'react';
import type { FeedbackRecord } from '@/api/feedback';
import { translate } from '@/i18n/lookup';
import { createRuns } from '@/utils/shell/runs';
import { loadRecord, type SupportRecord } from '@/utils/support/records';
import { tellFailure } from '@/utils/shell/tell-failure';

export type RecordDetail =
  | { at: 'closed' }
  /** The record as the list knows it. */
  | { at: 'loading'; record: SupportRecord }
  | { at: 'open'; record: SupportRecord };

const CLOSED: RecordDetail = { at: 'closed' };

/** The one record that is looked at as a whole: always the one that was asked for last. */
export function useRecordDetail(ticket?: FeedbackRecord) {
  const navigation = useNavigation();
  const [detail, show] = useState<RecordDetail>(ticket ? { at: 'open', record: { ticket } } : CLOSED);
  const [runs] = useState(createRuns);

  async function open(asked: SupportRecord) {
    const run = runs.start();
    show({ at: 'loading', record: asked });
    const record = await loadRecord(asked).catch((error: unknown) => {
      if (!run.isCurrent() || !navigation.isFocused()) return;
      tellFailure(error, translate('common.loadFailed'));
    });
    if (!run.isCurrent()) return;
    // Above another page it would come out of nowhere.
    show(record && navigation.isFocused() ? { at: 'open', record } : CLOSED);
  }

  /** What is still on its way would open it again. */
  function close() {
    runs.stop();
    show(CLOSED);
  }

  return {
    detail,
    open,
    close,
    /** Counts only while this ticket is the one on the screen. */
    update: (ticket: FeedbackRecord) =>
      show((now) => {
        const isShown = now.at === 'open' && 'ticket' in now.record && now.record.ticket._id === ticket._id;
        return isShown ? { at: 'open', record: { ticket } } : now;
      }),
  };
}
