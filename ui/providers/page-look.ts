import { hide } from 'expo-splash-screen';
import type { Theme } from './palette';

/** A phone has them. */
export const LETTERS = '';

/** Only a browser's page has a look of its own beside the app's. */
export function applyPageLook(_theme: Theme, _isDark: boolean) {}

/** The first screen is drawn, or what says that the app is broken; the picture that stood there until then may go. */
export const removeStartPicture = () => hide();

export function applyPageLanguage(_language: string) {}
