import * as Application from 'expo-application';
import Constants from 'expo-constants';
import { isRunningInExpoGo } from 'expo';
import { buildSettings } from './build-settings';

type Client = typeof import('@sentry/react-native');

export interface Report {
  level?: 'fatal' | 'error' | 'warning' | 'info';
  tags?: Record<string, string>;
  extra?: Record<string, unknown>;
}

let client: Promise<Client> | undefined;

/** Begins to report crashes. Called after consent only; false where nothing is reported. */
export async function initSentry(): Promise<boolean> {
  if (!buildSettings.crashReportDsn || isRunningInExpoGo()) return false;
  try {
    await (client ??= start());
    return true;
  } catch (error) {
    client = undefined;
    console.warn('Crash reports could not start:', error);
    return false;
  }
}

async function start(): Promise<Client> {
  const sentry = await import('@sentry/react-native');
  sentry.init({
    dsn: buildSettings.crashReportDsn,
    environment: buildSettings.appVariant,
    tracesSampleRate: 0.1,
    attachStacktrace: true,
    // The query of a call may hold the address of a school's page, and with it the student's session there.
    beforeBreadcrumb: ({ data, ...step }) => ({
      ...step,
      data: typeof data?.url === 'string' ? { ...data, url: data.url.split('?')[0] } : data,
    }),
    initialScope: {
      tags: {
        platform: 'android',
        appVersion: Constants.expoConfig?.version ?? '',
        buildNumber: Application.nativeBuildVersion ?? '',
      },
    },
  });
  return sentry;
}

export async function captureException(error: unknown, report?: Report) {
  (await client)?.captureException(error, { level: 'error', ...report });
}

export async function captureMessage(message: string, report?: Report) {
  (await client)?.captureMessage(message, { level: 'info', ...report });
}
