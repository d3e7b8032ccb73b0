import type { LanguageMode } from '@/i18n/languages';
import { json, text } from './slot';

/** Every place of the phone's store that the app uses. No key text stands anywhere else. */
export const stored = {
  // The account
  token: text('token'),
  userInfo: json<Record<string, unknown>>('userInfo'),

  // Settings of the shell
  privacyConsent: text('@privacy_consent_accepted_v1'),
  languageMode: text<LanguageMode>('@language_mode'),
  themeMode: text<'auto' | 'light' | 'dark'>('@theme_mode'),
  fontMode: text('@font_mode'),
  showHomePage: text('@show_home_page'),
  showExplorePage: text('@show_explore_page'),

  // The timetable
  currentTableId: text('currentTableId'),
  defaultTableId: text('defaultTableId'),
  shouldRefreshSchedule: text('shouldRefreshSchedule'),
  shouldRefreshHome: text('shouldRefreshHome'),
};
