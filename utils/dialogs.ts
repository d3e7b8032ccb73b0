import { useSyncExternalStore } from 'react';
import type { KeyboardTypeOptions } from 'react-native';
import { translate } from '@/i18n/lookup';

export interface DialogButton {
  text?: string;
  /** A prompt hands over what was typed. */
  onPress?: (typed?: string) => void;
  style?: 'default' | 'cancel' | 'destructive';
}

export interface DialogOptions {
  /** False keeps the system's back button from closing the dialog. */
  cancelable?: boolean;
  /** Called when the back button closes the dialog; a pressed button calls its own action instead. */
  onDismiss?: () => void;
}

interface DialogBase {
  id: number;
  title?: string;
  message?: string;
  buttons: DialogButton[];
  options?: DialogOptions;
}

export interface AlertDialog extends DialogBase {
  kind: 'alert';
}

export interface PromptDialog extends DialogBase {
  kind: 'prompt';
  defaultValue: string;
  /** An example in the empty field; without one the message stands there. */
  placeholder?: string;
  keyboardType?: KeyboardTypeOptions;
  secureTextEntry: boolean;
}

export type QueuedDialog = AlertDialog | PromptDialog;

type QueueListener = (queue: readonly QueuedDialog[]) => void;
type PromptAnswer = ((typed: string) => void) | DialogButton[];

let queue: readonly QueuedDialog[] = [];
let lastId = 0;
const listeners = new Set<QueueListener>();

function replaceQueue(next: readonly QueuedDialog[]) {
  queue = next;
  listeners.forEach((listener) => listener(queue));
}

/** Tells the listener the present queue at once and every later one; answers with the way to stop. */
export function subscribeAndroidAlertQueue(listener: QueueListener): () => void {
  listeners.add(listener);
  listener(queue);
  return () => {
    listeners.delete(listener);
  };
}

export const isDialogOpen = () => queue.length > 0;
export const useIsDialogOpen = () => useSyncExternalStore(subscribeAndroidAlertQueue, isDialogOpen);

/** Once every message has been read: what opens before would cover them. */
export const allDialogsRead = () =>
  new Promise<void>((read) => {
    const stop = subscribeAndroidAlertQueue((waiting) => {
      if (waiting.length) return;
      read();
      // The first call comes before there is anything to stop.
      queueMicrotask(() => stop());
    });
  });

/** Removes a dialog, shown or still waiting. False when it was gone already. */
export function dismissAndroidAlert(id: number): boolean {
  const rest = queue.filter((dialog) => dialog.id !== id);
  const isOpen = rest.length < queue.length;
  if (isOpen) replaceQueue(rest);
  return isOpen;
}

/** A dialog can always be closed: without buttons it gets one, and a button without a label says "Confirm". */
function withLabels(buttons: readonly DialogButton[] | undefined): DialogButton[] {
  const given = buttons?.length ? buttons : [{}];
  return given.map((button) => ({ ...button, text: button.text || translate('common.confirm') }));
}

export type ButtonVariant = 'primary' | 'secondary' | 'ghost' | 'destructive';

/** How a button stands out: one at most is the main answer, and a row of three or more has none. */
export function buttonVariant({ style }: DialogButton, index: number, count: number): ButtonVariant {
  if (style === 'destructive') return 'destructive';
  if (style === 'cancel') return count > 1 ? 'ghost' : 'secondary';
  return count === 1 || (count === 2 && index === 1) ? 'primary' : 'secondary';
}

export function enqueueAndroidAlert(
  title?: string,
  message?: string,
  buttons?: DialogButton[],
  options?: DialogOptions,
) {
  const dialog: AlertDialog = { kind: 'alert', id: ++lastId, title, message, buttons: withLabels(buttons), options };
  replaceQueue([...queue, dialog]);
}

export function enqueueAndroidPrompt(prompt: {
  title?: string;
  message?: string;
  callbackOrButtons?: PromptAnswer;
  defaultValue?: string;
  placeholder?: string;
  keyboardType?: KeyboardTypeOptions;
  secureTextEntry?: boolean;
  options?: DialogOptions;
}) {
  const { callbackOrButtons: answer, title = '', defaultValue = '', secureTextEntry = false, ...rest } = prompt;
  const buttons = typeof answer === 'function' ? [{ onPress: (typed = '') => answer(typed) }] : answer;
  const dialog: PromptDialog = {
    kind: 'prompt',
    id: ++lastId,
    title,
    message: rest.message,
    buttons: withLabels(buttons),
    options: rest.options,
    defaultValue,
    placeholder: rest.placeholder,
    keyboardType: rest.keyboardType,
    secureTextEntry,
  };
  replaceQueue([...queue, dialog]);
}

/** Stands in for the system's own alert, which does nothing in the browser. One dialog shows at a time. */
export const Alert = {
  alert: enqueueAndroidAlert,
  prompt: (
    title?: string,
    message?: string,
    callbackOrButtons?: PromptAnswer,
    type: 'plain-text' | 'secure-text' = 'plain-text',
    defaultValue?: string,
    keyboardType?: KeyboardTypeOptions,
    options?: DialogOptions,
  ) =>
    enqueueAndroidPrompt({
      title,
      message,
      callbackOrButtons,
      defaultValue,
      keyboardType,
      secureTextEntry: type === 'secure-text',
      options,
    }),
};

const findWaiting = (title = '', message?: string) =>
  queue.find((dialog) => (dialog.title ?? '') === title && dialog.message === message);

/**
 * Asks a question; closing the dialog in any other way than by its confirming button answers `false`. So does asking it
 * again before it is answered: two quick taps are one.
 */
export const confirm = (question: {
  title: string;
  message?: string;
  confirmText?: string;
  cancelText?: string;
  destructive?: boolean;
}): Promise<boolean> =>
  new Promise((answer) => {
    if (findWaiting(question.title, question.message)) return answer(false);
    Alert.alert(
      question.title,
      question.message,
      [
        { text: question.cancelText ?? translate('common.cancel'), style: 'cancel', onPress: () => answer(false) },
        {
          text: question.confirmText ?? translate('common.confirm'),
          style: question.destructive ? 'destructive' : undefined,
          onPress: () => answer(true),
        },
      ],
      { onDismiss: () => answer(false) },
    );
  });

/** Asks for a text; closing the dialog in any other way than by its confirming button answers `undefined`. */
export const askForText = (question: {
  title: string;
  message?: string;
  placeholder?: string;
  text?: string;
}): Promise<string | undefined> =>
  new Promise((answer) =>
    enqueueAndroidPrompt({
      title: question.title,
      message: question.message,
      placeholder: question.placeholder,
      defaultValue: question.text,
      callbackOrButtons: [
        { text: translate('common.cancel'), style: 'cancel', onPress: () => answer(undefined) },
        { text: translate('common.confirm'), onPress: (typed = '') => answer(typed.trim()) },
      ],
      options: { onDismiss: () => answer(undefined) },
    }),
  );

/** Closes an equal question that is still open: the newest counts, which may be about something else. */
export function giveUpEarlier(title: string, message?: string) {
  const earlier = findWaiting(title, message);
  if (earlier && dismissAndroidAlert(earlier.id)) earlier.options?.onDismiss?.();
}

/**
 * Offers several answers, with their texts; closing the dialog in any other way answers `undefined`, and so does asking once
 * more.
 */
export const choose = <Answer extends string>(question: {
  title: string;
  message?: string;
  answers: Record<Answer, string>;
}): Promise<Answer | undefined> =>
  new Promise((choice) => {
    giveUpEarlier(question.title, question.message);
    Alert.alert(
      question.title,
      question.message,
      [
        { text: translate('common.cancel'), style: 'cancel', onPress: () => choice(undefined) },
        ...(Object.keys(question.answers) as Answer[]).map((answer) => ({
          text: question.answers[answer],
          onPress: () => choice(answer),
        })),
      ],
      { onDismiss: () => choice(undefined) },
    );
  });

/** Several parts of a screen may fail for the same reason; the student reads it once. */
function notice(title: string, message: string) {
  if (findWaiting(title, message)) return;
  Alert.alert(title, message, [{ text: translate('common.confirm') }], { cancelable: true });
}

/** Says it without a title. */
export const toast = (message: string) => notice('', message);
export const toastSuccess = toast;
export const toastError = (message: string, title = translate('common.error')) => notice(title, message);
export const toastInfo = (message: string) => notice(translate('common.info'), message);
