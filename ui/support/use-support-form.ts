import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { exploreSubmissionsApi } from '@/api/explore-submissions';
import { feedbackApi } from '@/api/feedback';
import { useLanguage } from '@/ui/providers/language';
import { toastError, toastSuccess } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { tellFailure } from '@/utils/shell/tell-failure';
import { useBusy } from '@/utils/shell/use-busy';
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
import { usePictures, type PendingAttachment } from './use-pictures';

/** The forms of all topics: what is typed into one stays while the student looks at another. */
export function useSupportForm(topic: SupportTopic, onSent: () => void) {
  const { t } = useLanguage();
  const navigation = useNavigation();
  const [texts, setTexts] = useState(EMPTY_TEXTS);
  const pictures = usePictures();
  const [sending, whileSending] = useBusy();
  const { fields, takesPictures, sent, failed } = TOPICS[topic];

  const submit = () =>
    whileSending(async () => {
      const address = topic === 'adaptation' ? readSystemAddress(texts.systemUrl) : undefined;
      if (topic === 'adaptation' && !address) return toastError(t('feedback.invalidUrl'));

      try {
        await send(topic, texts, pictures.pictures, address);
      } catch (error) {
        if (navigation.isFocused()) tellFailure(error, t(failed));
        return;
      }
      // What was typed meanwhile stays, and so do the other forms.
      setTexts((now) => ({
        ...now,
        ...Object.fromEntries(fields.filter(({ name }) => now[name] === texts[name]).map(({ name }) => [name, ''])),
      }));
      if (takesPictures) pictures.remove(pictures.pictures);
      if (navigation.isFocused()) toastSuccess(t(sent));
      onSent();
    });

  return {
    texts,
    change: (name: FieldName, text: string) => setTexts((last) => ({ ...last, [name]: text })),
    pictures,
    sending,
    canSubmit: isComplete(topic, texts) && !(takesPictures && pictures.uploading),
    submit,
  };
}

export type SupportFormState = ReturnType<typeof useSupportForm>;

/** `address` is that of the school's system, in a request to support it. */
function send(topic: SupportTopic, texts: SupportTexts, pictures: PendingAttachment[], address?: string) {
  if (topic === 'feature' || topic === 'demand') return saved(exploreSubmissionsApi.create(toSubmission(topic, texts)));
  const uploaded = pictures.flatMap(({ url, name, mimeType, size }) => (url ? [{ url, name, mimeType, size }] : []));
  return saved(feedbackApi.createFeedback(toTicket(texts, uploaded, describePhone(), address)));
}
