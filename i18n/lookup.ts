import { enUS } from './en-US';
import type { TextKey, TextParams, Texts } from './texts';

/** Reads a dotted key in a table. A key that ends at no text answers with itself, so a fault shows. */
export function getNestedValue(table: Texts, key: string, params?: TextParams): string {
  let node: unknown = table;
  for (const segment of key.split('.')) {
    node = isRecord(node) && Object.hasOwn(node, segment) ? node[segment] : undefined;
  }
  if (typeof node !== 'string') {
    console.warn(`Translation key not found: ${key}`);
    return key;
  }
  if (!params) return node;
  const text = (Object.values(params).includes(1) && table.one?.[key]) || node;
  return text.replace(/\{(\w+)\}/g, (placeholder, name: string) =>
    Object.hasOwn(params, name) && params[name] !== undefined ? String(params[name]) : placeholder,
  );
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

let currentTable: Texts = enUS;

/** Told by the language provider, so that code outside the screens speaks the same language. */
export function setCurrentTable(table: Texts) {
  currentTable = table;
}

/** A text in the current language, for code that is no screen. Screens take `t` from `useLanguage`. */
export const translate = (key: TextKey, params?: TextParams): string => getNestedValue(currentTable, key, params);
