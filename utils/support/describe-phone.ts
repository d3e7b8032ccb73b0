import { modelName, osName, osVersion } from 'expo-device';
import { Platform } from 'react-native';
import type { FeedbackMeta } from '@/api/feedback';
import { getAppBuild, getAppVersion } from '@/utils/shell/app-version';

/** What support needs to know of the phone and the app, to see the problem as the student does. */
export function describePhone(): FeedbackMeta {
  const system = osName || 'android';
  return {
    platform: system,
    systemVersion: [system, osVersion || Platform.Version].filter(Boolean).join(' '),
    appVersion: `${getAppVersion()} (${getAppBuild()})`,
    ...(modelName && { deviceModel: modelName }),
  };
}
