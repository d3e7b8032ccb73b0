import { useState } from 'react';
import { feedbackApi, type FeedbackRecord } from '@/api/feedback';
import { useLanguage } from '@/ui/providers/language';
import { toastSuccess } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { useAttempt } from '@/utils/shell/use-attempt';
import type { RecordDetail } from './use-record-detail';
import type { LeftSupport } from './use-support-form';

/**
 * What a student answers in the ticket that is open. It belongs to the page: a sheet forgets what was typed in it while
 * another page stands above, as the one for signing in again does.
 */
export function useTicketReply(detail: RecordDetail, { typed, once, reopen }: LeftSupport, onReplied: (ticket: FeedbackRecord) => void) {
  const { t } = useLanguage();
  /** By ticket. */
  const [replies, setReplies] = useState(typed?.replies ?? {});
  const ticket = detail.at === 'open' && 'ticket' in detail.record ? detail.record.ticket : undefined;
  const [sending, attempt] = useAttempt(t('feedback.replyFailed'), () => reopen({ ticket, replies }));

  const id = ticket?._id ?? '';
  const text = replies[id] ?? '';
  const change = (reply: string) => setReplies((known) => ({ ...known, [id]: reply }));

  const send = () =>
    attempt(async (isHere) => {
      const content = text.trim();
      let now: FeedbackRecord | undefined;
      const answer = await once({
        place: id,
        write: () => feedbackApi.replyMyFeedback(id, content),
        list: async () => {
          now = (await saved(feedbackApi.getMyFeedbackDetail(id))).data;
          return now?.replies ?? [];
        },
        before: ticket?.replies ?? [],
        idOf: (reply) => `${reply.create_time} ${reply.content}`,
        isIt: (reply) => reply.sender_type === 'user' && reply.content === content,
      }).catch((error) => {
        // Support may have answered, and closed it, while the student was writing.
        if (now) onReplied(now);
        throw error;
      });
      change('');
      if (isHere()) toastSuccess(t('feedback.replySuccess'));
      if (answer) now = answer.data;
      if (now) onReplied(now);
    });

  /** In any ticket: closing its sheet keeps it, leaving the page wouldn't. */
  const isUnsent = !sending && Object.values(replies).some((reply) => reply.trim());
  return { text, change, sending, send, isUnsent };
}

export type TicketReply = ReturnType<typeof useTicketReply>;
