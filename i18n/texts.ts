import type { enUS } from './en-US';

/** The shape of every table. The English one is the model; the other six must satisfy it. */
export type Texts = typeof enUS;

type KeysOf<Node, Path extends string = ''> = {
  [Name in keyof Node & string]: Node[Name] extends string
    ? `${Path}${Name}`
    : Node[Name] extends readonly unknown[]
      ? never
      : KeysOf<Node[Name], `${Path}${Name}.`>;
}[keyof Node & string];

/** Every dotted key that ends at a text. */
export type TextKey = KeysOf<Texts>;

export type TextParams = Record<string, string | number | boolean | null | undefined>;
