import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { Button, type ButtonProps } from '@/ui/controls/button';
import { Overlay } from '@/ui/controls/overlay';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import {
  answerPostImportRecommendation,
  dismissPostImportRecommendation,
  dismissPostImportReviewGuide,
  requestPostImportStoreReview,
  type PostImportAdvocacyPrompt,
  type PostImportRecommendationAnswer,
} from '@/utils/import/advocacy';
import { trackEvent } from '@/utils/shell/analytics';
import type { OverlayProps } from './overlays';

type PostImportAdvocacyStep = PostImportAdvocacyPrompt | 'neutral_followup' | 'negative_followup';

interface StepTexts {
  title: TextKey;
  message?: TextKey;
  answers: [text: TextKey, variant: ButtonProps['variant'], press: () => void][];
}

/** Nothing on the screen depends on it. */
const remember = (work: Promise<unknown>) =>
  void work.catch((error) => console.warn('What the student thinks of the app was not kept:', error));

/** Asks how the student likes the app, and goes on from their answer. */
export function PostImportAdvocacyOverlay({ prompt, visible, onClose }: OverlayProps<'advocacy'>) {
  const { t } = useLanguage();
  const styles = useStyles();
  const [step, setStep] = useState<PostImportAdvocacyStep>(prompt);

  const answer = (given: PostImportRecommendationAnswer) => () => {
    remember(answerPostImportRecommendation(given));
    if (given === 'recommend') onClose();
    else setStep(given === 'neutral' ? 'neutral_followup' : 'negative_followup');
  };
  function close() {
    onClose();
    if (step === 'recommendation') remember(dismissPostImportRecommendation());
    if (step === 'review') remember(dismissPostImportReviewGuide());
  }
  function tellMore() {
    trackEvent('post_import_feedback_clicked');
    onClose();
    router.push('/help-feedback?type=feedback&source=post_import_recommendation');
  }
  function review() {
    onClose();
    remember(requestPostImportStoreReview());
  }

  const steps: Record<PostImportAdvocacyStep, StepTexts> = {
    recommendation: {
      title: 'schedule.postImportAdvocacy.title',
      message: 'schedule.postImportAdvocacy.question',
      answers: [
        ['schedule.postImportAdvocacy.recommend', 'primary', answer('recommend')],
        ['schedule.postImportAdvocacy.neutral', 'secondary', answer('neutral')],
        ['schedule.postImportAdvocacy.notRecommend', 'secondary', answer('not_recommend')],
        ['schedule.postImportAdvocacy.recommendationLater', 'quiet', close],
      ],
    },
    neutral_followup: {
      title: 'schedule.postImportAdvocacy.neutralThanks',
      answers: [['common.gotIt', 'primary', close]],
    },
    negative_followup: {
      title: 'schedule.postImportAdvocacy.feedbackTitle',
      answers: [
        ['schedule.postImportAdvocacy.feedbackAction', 'primary', tellMore],
        ['schedule.postImportAdvocacy.notNow', 'quiet', close],
      ],
    },
    review: {
      title: 'schedule.postImportAdvocacy.reviewTitle',
      message: 'schedule.postImportAdvocacy.reviewMessage',
      answers: [
        ['schedule.postImportAdvocacy.reviewAction', 'primary', review],
        ['schedule.postImportAdvocacy.reviewLater', 'quiet', close],
      ],
    },
  };
  const { title, message, answers } = steps[step];

  return (
    <Overlay visible={visible} place="centre" margin={24} closesOnTapBeside={false} onClose={close}>
      <View role="dialog" aria-label={t(title)} style={styles.card}>
        <View style={styles.texts}>
          <Text variant="heading" role="heading" style={styles.centred}>
            {t(title)}
          </Text>
          {message && <Text style={styles.centred}>{t(message)}</Text>}
        </View>
        <View style={styles.answers}>
          {answers.map(([text, variant, press]) => (
            <Button key={text} title={t(text)} variant={variant} onPress={press} />
          ))}
        </View>
      </View>
    </Overlay>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { width: '100%', maxWidth: 420, gap: 20, padding: 20, borderRadius: 20, backgroundColor: theme.card },
  texts: { gap: 8, paddingTop: 4 },
  centred: { textAlign: 'center' },
  answers: { gap: 10 },
}));
