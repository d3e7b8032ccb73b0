import { router, useIsFocused, useNavigation, usePathname, type Href } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent } from 'react';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { Alert, giveUpEarlier } from '@/utils/dialogs';
import { insteadOfBrowserBack } from './browser-back';
import { isTabPath } from './links';

/** Whether anything was changed in a form. */
export const isChanged = (before: unknown, now: unknown) => JSON.stringify(before) !== JSON.stringify(now);

/**
 * What becomes of unsaved changes when their form is left. Nothing when the student goes on editing, or is asked anew. What
 * goes to others isn't sent in passing: without a `message` it can only be dropped.
 */
export function askAboutChanges(message?: TextKey) {
  const title = translate('schedule.settings.unsavedDisplaySettingsTitle');
  const text = translate(message ?? 'common.unsentMessage');
  // A link may come while the way back is still asked about.
  giveUpEarlier(title, text);
  return new Promise<'save' | 'discard' | undefined>((resolve) =>
    Alert.alert(
      title,
      text,
      [
        { text: translate('schedule.settings.continueEditing'), style: 'cancel', onPress: () => resolve(undefined) },
        { text: translate('schedule.settings.discardChanges'), style: 'destructive', onPress: () => resolve('discard') },
        ...(message ? [{ text: translate('common.save'), onPress: () => resolve('save') }] : []),
      ],
      { onDismiss: () => resolve(undefined) },
    ),
  );
}

/** Closes the form on a sheet. With unsaved changes it asks first. */
export async function leaveForm(hasChanges: boolean, save: (() => unknown) | undefined, close: () => void) {
  const answer = hasChanges ? await askAboutChanges(save && 'schedule.settings.unsavedChangesMessage') : 'discard';
  if (answer === 'save') save?.();
  else if (answer === 'discard') close();
}

/** The pages with unsaved changes, the upper ones last: how each gives way to what comes then. */
const openForms = new Set<(go: () => void) => void>();

export const isFormOpen = () => openForms.size > 0;

/** Closes a page to which a link or a file of another app may have led from a form with unsaved changes: back to that, else to a tab. */
export const backToFormOr = (tab: Href) => (isFormOpen() ? router.back() : router.dismissTo(tab));

/** For what leads into the app from outside and closes the open pages: forms with unsaved changes ask first. */
export const afterOpenForms = (go: () => void) =>
  [...openForms].reduce<() => void>((next, giveWay) => () => giveWay(next), go)();

/** Opens a page from one above the tabs. These stand below it already: opened from here, all of them would be there once more. */
export const openFromAbove = (page: Href) =>
  typeof page === 'string' && isTabPath(page) ? afterOpenForms(() => router.dismissTo(page)) : router.navigate(page);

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

  // Below another page, a form that is saved would stay open, and changed.
  const giveWay = useEffectEvent((go: () => void) => void leaveForm(true, navigation.isFocused() ? save : undefined, go));
  useEffect(() => {
    if (!hasChanges) return;
    const ask = (go: () => void) => giveWay(go);
    openForms.add(ask);
    return () => void openForms.delete(ask);
  }, [hasChanges]);

  const path = usePathname();
  const isAsked = useIsFocused() && hasChanges;
  useEffect(() => {
    if (isAsked) return insteadOfBrowserBack(path, navigation.goBack);
  }, [isAsked, path, navigation]);
}
