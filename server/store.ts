import { mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

export interface Account {
  _id: string;
  email: string;
}

/** Everything the server remembers. A group added later starts empty in an older file. */
export interface Data {
  accounts: Account[];
  /** Keyed by the token's digest, so that the file signs nobody in. */
  sessions: Record<string, { accountId: string; since: string }>;
}

export const emptyData = (): Data => ({ accounts: [], sessions: {} });

export interface Store {
  data: Data;
  /** Writes soon; calls close to each other share one write. */
  save(): void;
  /** Writes at once what still waits. */
  flush(): void;
}

/** Without a folder everything stays in memory. */
export function openStore(folder: string | null, seed: () => Data, say: (line: string) => void): Store {
  if (!folder) return { data: seed(), save() {}, flush() {} };

  const file = join(folder, 'data.json');
  const stored = readData(file, say);
  let timer: NodeJS.Timeout | undefined;
  const store: Store = {
    data: stored ?? seed(),
    save() {
      timer ??= setTimeout(store.flush, 100);
    },
    flush() {
      if (!timer) return;
      clearTimeout(timer);
      timer = undefined;
      mkdirSync(folder, { recursive: true });
      writeFileSync(`${file}.new`, JSON.stringify(store.data));
      renameSync(`${file}.new`, file);
    },
  };
  if (!stored) store.save();
  return store;
}

function readData(file: string, say: (line: string) => void): Data | null {
  let content: string;
  try {
    content = readFileSync(file, 'utf8');
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return null;
    throw error;
  }
  try {
    const data: unknown = JSON.parse(content);
    if (!data || !Array.isArray((data as Data).accounts)) throw new Error('no accounts in it');
    return { ...emptyData(), ...(data as Data) };
  } catch (error) {
    const aside = file.replace(/\.json$/, `.broken-${Date.now()}.json`);
    renameSync(file, aside);
    say(`The stored data couldn't be read (${(error as Error).message}).`);
    say(`They lie in ${aside} now; the server starts with fresh data.`);
    return null;
  }
}

export function removeStored(folder: string): void {
  rmSync(folder, { recursive: true, force: true });
}
