import type { enUS } from './en-US';

type Model = Omit<typeof enUS, 'one'>;

/** The shape of every table. The English one is the model; the other six must satisfy it. */
export type Texts = Model & {
  /** By their keys, the texts that read otherwise where their number is 1. */
  one?: Record<string, string>;
};

type KeysOf<Node, Path extends string = ''> = {
  [Name in keyof Node & string]: Node[Name] extends string
    ? `${Path}${Name}`
    : Node[Name] extends readonly unknown[]
      ? never
      : KeysOf<Node[Name], `${Path}${Name}.`>;
}[keyof Node & string];

/** Every dotted key that ends at a text. */
export type TextKey = KeysOf<Model>;

export type TextParams = Record<string, string | number | boolean | null | undefined>;
