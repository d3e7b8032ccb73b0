import Constants from 'expo-constants';
import type development from '@/profiles/development.json';

type BuildSettings = typeof development & { appVariant: 'development' | 'production' };

/** What this build was told by app.config.ts. Nothing of it can change while the app runs. */
export const buildSettings = (Constants.expoConfig?.extra ?? {}) as BuildSettings;
