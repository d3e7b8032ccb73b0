import type { Breadcrumb, ErrorEvent, TransactionEvent } from '@sentry/react-native';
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
    // A browser would tell each press by the button's name: that of a class, a post, another student.
    beforeBreadcrumb: (step) => (step.category?.startsWith('ui.') ? null : withoutSessions(step)),
    beforeSend: withoutAddresses,
    beforeSendTransaction: withoutAddresses,
    initialScope: {
      tags: {
        platform: 'android',
        appVersion: Constants.expoConfig?.version ?? '',
        buildNumber: String(buildSettings.versionCode),
      },
    },
  });
  return sentry;
}

/** Behind its "?", "#" or ";" an address can carry the student's session, here or at the school. */
const plainAddress = <Value>(value: Value): Value =>
  typeof value === 'string'
    ? (value.replace(/((?:\w+:\/\/|^\/)[^\s"'?#;]*)[?#;][^\s"']*/g, '$1') as Value)
    : value;

/** Also without what stands behind the "?" or "#" by itself. */
const plainValues = <Values extends object>(values: Values): Values =>
  Object.fromEntries(
    Object.entries(values).flatMap(([name, value]) => (/query|fragment/.test(name) ? [] : [[name, plainAddress(value)]])),
  ) as Values;

/** The same for the crash itself, its words and in the browser the page it happened on, and for how long requests took. */
export function withoutAddresses<Kind extends ErrorEvent | TransactionEvent>(event: Kind): Kind {
  for (const one of event.exception?.values ?? []) one.value = plainAddress(one.value);
  for (const span of event.spans ?? []) {
    span.description = plainAddress(span.description);
    span.data = plainValues(span.data);
  }
  const { request } = event;
  if (request) event.request = { ...plainValues(request), headers: request.headers && plainValues(request.headers) };
  return event;
}

/** What the student did before a crash, without what could sign somebody in. */
export function withoutSessions({ data, message, ...step }: Breadcrumb): Breadcrumb {
  const known = Object.entries(data ?? {}).filter(([, value]) => typeof value !== 'object');
  return {
    ...step,
    message: plainAddress(message),
    data: plainValues(Object.fromEntries(known)),
  };
}

export async function captureException(error: unknown, report?: Report) {
  (await client)?.captureException(error, { level: 'error', ...report });
}

export async function captureMessage(message: string, report?: Report) {
  (await client)?.captureMessage(message, { level: 'info', ...report });
}

const TEST = '[Sentry Debug] Manual crash test triggered from debug page';

/** Sends what a crash would send; false where nothing is reported. */
export async function reportTestCrash(): Promise<boolean> {
  if (!client) return false;
  const tags = { source: 'debug-page', action: 'manual-native-crash' };
  const appVersion = Constants.expoConfig?.version ?? 'unknown';
  const extra = { platform: 'android', appVersion, timestamp: new Date().toISOString() };
  await captureMessage(TEST, { level: 'fatal', tags, extra });
  await client.then((sentry) => sentry.flush()).catch((error) => console.warn('The reports were not flushed:', error));
  await captureException(new Error(TEST), { tags });
  return true;
}
