import { useState } from 'react';
import { exploreSubmissionsApi } from '@/api/explore-submissions';
import { feedbackApi, type FeedbackRecord } from '@/api/feedback';
import { useLanguage } from '@/ui/providers/language';
import { toastError, toastSuccess } from '@/utils/dialogs';
import { fileNameFromUri } from '@/utils/files/open-files';
import { usePictures, type Picture } from '@/utils/files/use-pictures';
import { createOnce, type Once } from '@/utils/http/lost-answer';
import { isChanged, useLeaveQuestion } from '@/utils/shell/leave-question';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useAttempt } from '@/utils/shell/use-attempt';
import { describePhone } from '@/utils/support/describe-phone';
import {
  EMPTY_TEXTS,
  isComplete,
  readSystemAddress,
  TOPICS,
  toSubmission,
  toTicket,
  type FieldName,
  type SupportTexts,
  type SupportTopic,
} from '@/utils/support/forms';
import { idOf, isRecordOf, loadRecords } from '@/utils/support/records';
import type { useRecords } from './use-records';

/** What was typed on the page of support: into its forms, or as a reply in a ticket. */
interface SupportDraft {
  texts?: SupportTexts;
  pictures?: Picture[];
  ticket?: FeedbackRecord;
  replies?: Record<string, string>;
}

export function useLeftSupport(topic: SupportTopic) {
  const page = { pathname: '/help-feedback', params: { type: topic } };
  const { typed, reopen } = useLeftForm<SupportDraft & { once: Once }>(page);
  const [once] = useState(() => typed?.once ?? createOnce());
  return { typed, once, reopen: (draft: SupportDraft) => reopen({ ...draft, once }) };
}

export type LeftSupport = ReturnType<typeof useLeftSupport>;

/** The forms of all topics: what is typed into one stays while the student looks at another. */
export function useSupportForm(
  topic: SupportTopic,
  records: ReturnType<typeof useRecords>,
  { typed, once, reopen }: LeftSupport,
  hasReply: boolean,
) {
  const { t } = useLanguage();
  const [texts, setTexts] = useState(typed?.texts ?? EMPTY_TEXTS);
  const pictures = usePictures({
    most: 6,
    type: 'attachment',
    quality: 0.8,
    refused: { album: 'feedback.imagePermissionDenied' },
    first: typed?.pictures,
  });
  const { fields, takesPictures, sent, failed } = TOPICS[topic];
  const [sending, attempt] = useAttempt(t(failed), () => reopen({ texts, pictures: pictures.pictures }));
  /** What support is about to get; the rest is still in these forms alone. */
  const [onItsWay, setOnItsWay] = useState(EMPTY_TEXTS);
  const left = sending ? onItsWay : EMPTY_TEXTS;
  useLeaveQuestion(hasReply || isChanged(left, texts) || (!sending && pictures.pictures.length > 0));

  const submit = () =>
    attempt(async (isHere) => {
      const address = topic === 'adaptation' ? readSystemAddress(texts.systemUrl) : undefined;
      if (topic === 'adaptation' && !address) return toastError(t('feedback.invalidUrl'));

      setOnItsWay({ ...EMPTY_TEXTS, ...Object.fromEntries(fields.map(({ name }) => [name, texts[name]])) });
      const isSubmission = topic === 'feature' || topic === 'demand';
      const submission = isSubmission && toSubmission(topic, texts);
      const ticket = toTicket(texts, pictures.pictures.flatMap(toAttachment), describePhone(), address);
      await once({
        place: topic,
        write: () => (submission ? exploreSubmissionsApi.create(submission) : feedbackApi.createFeedback(ticket)),
        list: () => loadRecords(topic),
        before: records.data,
        idOf,
        isIt: (record) => isRecordOf(record, submission || ticket),
      });
      // What was typed meanwhile stays, and so do the other forms.
      setTexts((now) => ({
        ...now,
        ...Object.fromEntries(fields.filter(({ name }) => now[name] === texts[name]).map(({ name }) => [name, ''])),
      }));
      if (takesPictures) pictures.remove(pictures.pictures);
      if (isHere()) toastSuccess(t(sent));
      records.renew();
    });

  return {
    texts,
    change: (name: FieldName, text: string) => setTexts((last) => ({ ...last, [name]: text })),
    pictures,
    sending,
    canSubmit: isComplete(topic, texts) && !(takesPictures && pictures.isUploading),
    submit,
  };
}

export type SupportFormState = ReturnType<typeof useSupportForm>;

/** One that isn't uploaded is left out. */
const toAttachment = ({ url, localUri, name, mimeType = 'image/jpeg', size = 0 }: Picture) =>
  url ? [{ url, name: name || fileNameFromUri(localUri, 'image.jpg'), mimeType, size }] : [];
