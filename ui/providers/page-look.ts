import type { Theme } from './palette';

/** Only a browser's page has a look of its own beside the app's. */
export function applyPageLook(_theme: Theme, _isDark: boolean) {}

export function applyPageLanguage(_language: string) {}
