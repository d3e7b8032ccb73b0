import Constants from 'expo-constants';
import type development from '@/profiles/development.json';

type BuildSettings = typeof development & {
  appVariant: 'development' | 'production';
  packageName: string;
  /** Goes up with every build. */
  versionCode: number;
};

/** What this build was told by app.config.ts. Nothing of it can change while the app runs. */
export const buildSettings = (Constants.expoConfig?.extra ?? {}) as BuildSettings;
