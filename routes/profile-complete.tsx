import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PROFILE_STEPS } from '@/ui/account/profile-steps';
import { useProfileForm } from '@/ui/account/use-profile-form';
import { BackButton } from '@/ui/controls/back-button';
import { Button } from '@/ui/controls/button';
import { useKeyboardRoom } from '@/ui/controls/keyboard-style';
import { Loading } from '@/ui/controls/loading';
import { SoftGround } from '@/ui/controls/soft-ground';
import { STILL, StillContext } from '@/ui/controls/still';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useStepName } from '@/ui/shell/screen-name';
import { entryOf, isStepDone, type ProfileCompleteForm, type ProfileStep } from '@/utils/account/profile-form';
import { confirm } from '@/utils/dialogs';

/** What skipping a step leaves behind. */
const SKIPPED: Partial<Record<ProfileStep, Partial<ProfileCompleteForm>>> = {
  gender: { gender: 0 },
  birthday: { birthday: undefined },
};

/** After signing in it asks for what an account needs; from the Profile tab it goes through everything. */
export default function ProfileCompleteScreen() {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardRoom() ?? 0;
  const { then, ...origin } = useLocalSearchParams<{ from?: string; provider?: string; then?: string }>();
  // Another link may lead here, where the form is half filled in.
  const [entry] = useState(() => entryOf(origin));
  const [index, setIndex] = useState(0);
  const { isReady, steps, submitting, submit, leave, ...profile } = useProfileForm(entry);
  const { form, change } = profile;
  useStepName(isReady ? t(PROFILE_STEPS[steps[index]].title) : '');

  async function goBack() {
    if (index > 0) return setIndex(index - 1);
    if (entry === 'edit') return leave();
    if (await confirm({ title: t('common.info'), message: t('profileComplete.confirmExitMessage') })) {
      router.replace({ pathname: '/login', params: { then } });
    }
  }

  if (!isReady) {
    return (
      <View style={styles.screen}>
        <SoftGround />
        <Loading />
      </View>
    );
  }

  const step = steps[index];
  const { title, hints, Content } = PROFILE_STEPS[step];
  const isLast = index === steps.length - 1;
  const goOn = () => (isLast ? submit() : setIndex(index + 1));

  return (
    <View style={[styles.screen, { paddingTop: insets.top, paddingBottom: insets.bottom + 16 + keyboard }]}>
      <SoftGround />
      <View style={styles.bar}>
        <BackButton onPress={goBack} />
        <View
          style={styles.steps}
          role="progressbar"
          aria-label={`${index + 1} / ${steps.length}`}
          aria-valuenow={index + 1}
          aria-valuemax={steps.length}
        >
          {steps.map((name, at) => (
            <View key={name} style={[styles.step, at <= index && styles.reached]} />
          ))}
        </View>
      </View>
      <StillContext value={submitting}>
        <ScrollView contentContainerStyle={[styles.content, submitting && STILL]} keyboardShouldPersistTaps="handled">
          <View style={styles.head}>
            <Text variant="display" role="heading">
              {t(title)}
            </Text>
            {hints.map((hint) => (
              <Text key={hint} variant="secondary" style={hint === 'profileComplete.requiredHint' && styles.required}>
                {t(hint)}
              </Text>
            ))}
          </View>
          <Content {...profile} />
        </ScrollView>
        <View style={styles.actions}>
          <Button
            title={t(isLast ? 'common.submit' : 'common.next')}
            onPress={goOn}
            busy={submitting}
            disabled={!isStepDone(step, form)}
          />
          <View style={[styles.more, submitting && STILL]}>
            {index > 0 && (
              <Button title={t('profileComplete.backToPrev')} variant="ghost" onPress={() => setIndex(index - 1)} />
            )}
            {step in SKIPPED && (
              <Button
                title={t('profileComplete.skipThisStep')}
                variant="ghost"
                onPress={() => {
                  change(SKIPPED[step]!);
                  setIndex(index + 1);
                }}
              />
            )}
          </View>
        </View>
      </StillContext>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1, backgroundColor: theme.background },
  bar: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingRight: 24, gap: 16, height: 52 },
  steps: { flex: 1, flexDirection: 'row', gap: 6 },
  step: { flex: 1, height: 4, borderRadius: 2, backgroundColor: theme.border },
  reached: { backgroundColor: theme.brand },
  content: { flexGrow: 1, padding: 20, gap: 24, width: '100%', maxWidth: 480, alignSelf: 'center' },
  head: { gap: 6 },
  required: { color: theme.danger },
  actions: { paddingHorizontal: 20, paddingTop: 8, gap: 4, width: '100%', maxWidth: 480, alignSelf: 'center' },
  // As tall without buttons, so that the one above keeps its place.
  more: { flexDirection: 'row', justifyContent: 'center', minHeight: 48 },
}));
