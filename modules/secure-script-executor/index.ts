import { requireOptionalNativeModule } from 'expo';
import type { Component } from 'react';
import { findNodeHandle } from 'react-native';

/** What the server must know to encipher a school's script for this phone. All texts, empty when unknown. */
export interface SecureExecutionRequest {
  school_id: string;
  educational_system_url: string;
  educational_system_id: string;
  purpose: 'schedule' | 'grade';
  app_version: string;
  app_build: string;
}

interface ScriptWrapper {
  prefix: string;
  suffix: string;
}

/** Deciphers a school's script and runs it in the web view, so that the script's text never reaches the app. */
interface SecureScriptExecutor {
  isConfigured(): boolean;
  createExecutionRequestAsync(request: SecureExecutionRequest): Promise<{ session_id: string }>;
  decryptAndExecuteAsync(view: number, sessionId: string, payload: unknown, wrapper: ScriptWrapper): Promise<unknown>;
}

const UNAVAILABLE = 'Secure script native module is unavailable on android';

const findExecutor = () => requireOptionalNativeModule<SecureScriptExecutor>('SecureScriptExecutorModule');

/** Said once, so that a report tells why a school's script was asked for in plain text. */
let isReported = false;

function report(moduleLoaded: boolean, configured: boolean, reason: string, error?: unknown) {
  if (isReported) return;
  isReported = true;
  const line = ['[SecureScriptExecutor]', { platform: 'android', moduleLoaded, configured, reason }];
  if (error === undefined) console.log(...line);
  else console.warn(...line, error);
}

export function isSecureScriptExecutorAvailable(): boolean {
  const executor = findExecutor();
  if (!executor) {
    report(false, false, 'native-module-unavailable');
    return false;
  }
  try {
    const configured = executor.isConfigured() === true;
    report(true, configured, configured ? 'configured' : 'native-config-missing');
    return configured;
  } catch (error) {
    report(true, false, 'is-configured-threw', error);
    return false;
  }
}

export async function createExecutionRequestAsync(request: SecureExecutionRequest) {
  const executor = findExecutor();
  if (!executor) throw new Error(UNAVAILABLE);
  return executor.createExecutionRequestAsync(request);
}

/** `webView` is the phone's own view, as the app's web view hands it over. */
export async function decryptAndExecuteAsync(
  webView: unknown,
  sessionId: string,
  payload: unknown,
  wrapper: ScriptWrapper,
) {
  const view = webView ? findNodeHandle(webView as Component) : null;
  if (view === null) throw new Error('Secure script WebView is unavailable');
  const executor = findExecutor();
  if (!executor) throw new Error(UNAVAILABLE);
  return executor.decryptAndExecuteAsync(view, sessionId, payload, wrapper);
}
