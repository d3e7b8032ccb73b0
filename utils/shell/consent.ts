import { stored } from '@/utils/storage/stored';

/**
 * Whether the student has accepted the privacy notice. Until then nothing of the phone leaves it,
 * so a store that can't be read counts as no.
 */
export async function hasPrivacyConsentAsync(): Promise<boolean> {
  try {
    return (await stored.privacyConsent.get()) === '1';
  } catch {
    return false;
  }
}

/** Consent is given once and never taken back inside the app. */
export const setPrivacyConsentAcceptedAsync = () => stored.privacyConsent.set('1');
