import { buildSettings } from '@/utils/shell/build-settings';
import { toDateText } from '@/utils/timetable/weeks';
import { debugPasswordOf } from './debug-password';

export const getDebugPassword = (date = new Date()) => debugPasswordOf(date, buildSettings.debugKey);

export const verifyDebugPassword = (input: string, date = new Date()): boolean => input.trim() === getDebugPassword(date);

/** The day on which the page was opened to someone. A restart forgets it. */
let grantedOn: string | undefined;

export function grantDebugAccess(date = new Date()) {
  grantedOn = toDateText(date);
}

export const hasDebugAccess = (date = new Date()): boolean => grantedOn === toDateText(date);

export function revokeDebugAccess() {
  grantedOn = undefined;
}
