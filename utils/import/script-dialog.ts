import { translate } from '@/i18n/lookup';
import { answerBridge } from './page/bridge';
import { goOnWithScript, type WebImport } from './web-import';

interface ScriptDialogOption {
  label: string;
  value: string;
  description?: string;
  disabled: boolean;
}

export interface ScriptDialogAction {
  id: string;
  text: string;
  style: 'default' | 'cancel' | 'destructive';
}

const KINDS = ['dialog', 'prompt', 'select', 'multiSelect'] as const;

/** What a school's script asks the student: which term it should read, for instance. */
export interface ScriptDialogRequest {
  requestId: string;
  kind: (typeof KINDS)[number];
  title: string;
  message?: string;
  placeholder?: string;
  defaultValue: string;
  options: ScriptDialogOption[];
  selectedValues: string[];
  actions: ScriptDialogAction[];
}

/** Scripts of schools are written by many hands: any field can be missing, or a number. */
type Given = Record<string, unknown>;

const recordOf = (value: unknown): Given => (typeof value === 'object' && value !== null ? (value as Given) : {});
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
const textOf = (...values: unknown[]): string => String(values.find((value) => value != null) ?? '');
const textIn = (value: unknown): string | undefined => (value == null ? undefined : String(value));

const MOST_OPTIONS = 100;
const MOST_ACTIONS = 4;

/** Nothing when it is no question that the app can put. */
export function readScriptDialog(data: unknown): ScriptDialogRequest | undefined {
  const { requestId, kind: given, options } = recordOf(data);
  const kind = KINDS.find((one) => one === given);
  if (typeof requestId !== 'string' || !requestId || !kind) return undefined;
  const asked = recordOf(options);
  const selected = kind === 'multiSelect' ? listOf(asked.selectedValues) : [asked.selectedValue];
  return {
    requestId,
    kind,
    title: textOf(asked.title),
    message: textIn(asked.message),
    placeholder: textIn(asked.placeholder),
    defaultValue: textOf(asked.defaultValue),
    options: listOf(asked.options)
      .slice(0, MOST_OPTIONS)
      .map(recordOf)
      .map(({ label, value, description, disabled }) => ({
        label: textOf(label, value),
        value: textOf(value, label),
        description: textIn(description),
        disabled: disabled === true,
      }))
      .filter(({ label }) => label),
    selectedValues: selected.filter((value) => value != null).map(String),
    actions: readActions(kind, asked),
  };
}

function readActions(kind: ScriptDialogRequest['kind'], asked: Given): ScriptDialogAction[] {
  const given = listOf(asked.actions).slice(0, MOST_ACTIONS).map(recordOf);
  if (given.length) {
    return given.map(({ id, text, style }, place) => ({
      id: textOf(id, place),
      text: textOf(text, id, place),
      style: style === 'cancel' || style === 'destructive' ? style : 'default',
    }));
  }
  const confirm = { id: 'confirm', text: textOf(asked.confirmText) || translate('common.confirm'), style: 'default' } as const;
  const cancel = { id: 'cancel', text: textOf(asked.cancelText) || translate('common.cancel'), style: 'cancel' } as const;
  return kind === 'dialog' ? [confirm] : [cancel, confirm];
}

export const isCancelling = ({ id, style }: ScriptDialogAction) => style === 'cancel' || id === 'cancel';

/** What the script hears when a button is pressed. */
export function answerOf(
  { kind }: ScriptDialogRequest,
  action: ScriptDialogAction,
  { typed, selected }: { typed: string; selected: string[] },
): string | string[] | null {
  if (kind === 'dialog') return action.id;
  if (isCancelling(action)) return null;
  if (kind === 'prompt') return typed;
  return kind === 'multiSelect' ? selected : (selected[0] ?? null);
}

/** Puts the script's question to the student. A page in which none runs could ask in the app's name for anything. */
export function askStudent({ state, page, inject }: WebImport, data: unknown) {
  const scriptDialogRequest = readScriptDialog(data);
  const refuse = (reason: string) => inject(answerBridge(textOf(recordOf(data).requestId), null, reason));
  if (!scriptDialogRequest) return refuse('Invalid ScheduleImportUI request');
  if (!page.isWaiting()) return refuse('No script is running');
  if (state.get().scriptDialogRequest) return refuse('Another ScheduleImportUI dialog is active');
  page.waitAsLongAsItTakes();
  state.set({ scriptDialogRequest });
}

export function answerScriptDialog(screen: WebImport, answer: string | string[] | null) {
  const { state, inject } = screen;
  const { scriptDialogRequest } = state.get();
  if (!scriptDialogRequest) return;
  state.set({ scriptDialogRequest: undefined });
  inject(answerBridge(scriptDialogRequest.requestId, answer));
  goOnWithScript(screen);
}
