import { useIsFocused, useNavigation, usePathname } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent } from 'react';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { Alert } from '@/utils/dialogs';
import { insteadOfBrowserBack } from './browser-back';

/** Whether anything was changed in a form. */
export const isChanged = (before: unknown, now: unknown) => JSON.stringify(before) !== JSON.stringify(now);

let isAsking = false;

/**
 * What becomes of unsaved changes when their form is left. Nothing when the student goes on editing. What goes to others
 * isn't sent in passing: without a `message` it can only be dropped.
 */
export function askAboutChanges(message?: TextKey) {
  return new Promise<'save' | 'discard' | undefined>((resolve) => {
    if (isAsking) return resolve(undefined);
    isAsking = true;
    const answer = (given?: 'save' | 'discard') => () => {
      isAsking = false;
      resolve(given);
    };
    Alert.alert(
      translate('schedule.settings.unsavedDisplaySettingsTitle'),
      translate(message ?? 'common.unsentMessage'),
      [
        { text: translate('schedule.settings.continueEditing'), style: 'cancel', onPress: answer() },
        { text: translate('schedule.settings.discardChanges'), style: 'destructive', onPress: answer('discard') },
        ...(message ? [{ text: translate('common.save'), onPress: answer('save') }] : []),
      ],
      { onDismiss: answer() },
    );
  });
}

/** Closes the form on a sheet. With unsaved changes it asks first. */
export async function leaveForm(hasChanges: boolean, save: (() => unknown) | undefined, close: () => void) {
  const answer = hasChanges ? await askAboutChanges(save && 'schedule.settings.unsavedChangesMessage') : 'discard';
  if (answer === 'save') save?.();
  else if (answer === 'discard') close();
}

/** How the open form is left for another page, while it has unsaved changes. */
let leaveOpenForm: ((go: () => void) => void) | undefined;

/** For what leads into the app from outside and closes the open page: a form with unsaved changes asks first. */
export const afterOpenForm = (go: () => void) => (leaveOpenForm ? leaveOpenForm(go) : go());

/** The header's arrow, the phone's back button and its gesture. */
const STEPS_BACK = ['GO_BACK', 'POP'];

/**
 * The same for a page, however the student goes back. `hasChanges` is false while they are being saved. Without `save` they
 * can only be dropped.
 */
export function useLeaveQuestion(hasChanges: boolean, save?: () => unknown) {
  const navigation = useNavigation();
  usePreventRemove(hasChanges, ({ data: { action } }) => {
    const leave = () => navigation.dispatch(action);
    if (STEPS_BACK.includes(action.type)) void leaveForm(true, save, leave);
    else leave();
  });

  const path = usePathname();
  const isAsked = useIsFocused() && hasChanges;
  const giveWay = useEffectEvent((go: () => void) => void leaveForm(true, save, go));
  useEffect(() => {
    if (!isAsked) return;
    leaveOpenForm = (go) => giveWay(go);
    const stop = insteadOfBrowserBack(path, navigation.goBack);
    return () => {
      leaveOpenForm = undefined;
      stop();
    };
  }, [isAsked, path, navigation]);
}
