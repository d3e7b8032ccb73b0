import React from 'react';
import { translate } from '@/i18n/lookup';
import { Alert, toastError } from '@/utils/dialogs';

type Callback = (...given: never[]) => unknown;

/**
 * Keeps the errors of a tool's callbacks from the phone, which would close the app. A callback always has the same guard:
 * lists and effects of the tool would begin anew with another one.
 */
function createGuard(tell?: () => void) {
  const guards = new WeakMap<Callback, Callback>();
  return <Given extends Callback>(callback: Given): Given => {
    const known = guards.get(callback);
    if (known) return known as Given;

    function fail(error: unknown) {
      console.error('[explore-runner]', error);
      tell?.();
    }
    const guard: Callback = (...given) => {
      try {
        const answer = callback(...given);
        if (answer instanceof Promise) answer.catch(fail);
        return answer;
      } catch (error) {
        return fail(error);
      }
    };
    guards.set(callback, guard);
    return guard as Given;
  };
}

const guardQuietly = createGuard();

/** Whoever has pressed something learns that it didn't work. */
const guardPress = createGuard(() => toastError(translate('common.operationFailed')));

/** Guards what a component or a dialog calls by itself: `onPress` and its like. */
function guardCallbacks<Props extends object | null | undefined>(props: Props): Props {
  if (!props) return props;
  const guarded = Object.entries(props).map(([name, value]) => {
    if (typeof value !== 'function' || !/^on[A-Z]/.test(name)) return [name, value];
    return [name, name.endsWith('Press') ? guardPress(value) : guardQuietly(value)];
  });
  return Object.fromEntries(guarded) as Props;
}

/** React as page scripts get it. */
export const ToolReact = {
  ...React,
  createElement: (type: React.ElementType, props: object | null, ...children: React.ReactNode[]) =>
    React.createElement(type, guardCallbacks(props), ...children),
  cloneElement: (element: React.ReactElement, props: object | null, ...children: React.ReactNode[]) =>
    React.cloneElement(element, guardCallbacks(props) ?? undefined, ...children),
};

export const ToolAlert: typeof Alert = {
  alert: (title, message, buttons, options) =>
    Alert.alert(title, message, buttons?.map(guardCallbacks), guardCallbacks(options)),
  prompt: (title, message, answer, type, defaultValue, keyboardType, options) =>
    Alert.prompt(
      title,
      message,
      typeof answer === 'function' ? guardPress(answer) : answer?.map(guardCallbacks),
      type,
      defaultValue,
      keyboardType,
      guardCallbacks(options),
    ),
};

type TimerRest = [time?: number, ...given: never[]];

/** Take the place of the phone's own ones in a page script. */
export const TOOL_TIMERS = {
  setTimeout: (callback: Callback, ...rest: TimerRest) => setTimeout(guardQuietly(callback), ...rest),
  setInterval: (callback: Callback, ...rest: TimerRest) => setInterval(guardQuietly(callback), ...rest),
  requestAnimationFrame: (callback: FrameRequestCallback) => requestAnimationFrame(guardQuietly(callback)),
};
