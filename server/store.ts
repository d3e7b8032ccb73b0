import { randomBytes } from 'node:crypto';
import { mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Course, CourseSchedule, ScheduleAdjustment, ScheduleTable, TableConfig } from '@/api/schedule';
import type { OtherApp } from './outside/other-apps';

export interface Account {
  _id: string;
  email: string;
  nickname: string;
  /** A web address, or empty. */
  avatar: string;
  /** 0 not stated, 1 male, 2 female. */
  gender: 0 | 1 | 2;
  birthday?: string;
  introduction: string;
  school_id: string;
  school_name: string;
  department: string;
  enrollment_year: number | null;
  /** The calendar year of every move to another school. */
  school_changes: number[];
  profile_completed: boolean;
  /** When the student asked for the account to be closed, in milliseconds. */
  deletionAsked?: number;
  /** It was closed: nobody signs in to it any more. */
  closed?: boolean;
  /** Who the student is in the other apps that open this account. */
  bound?: Partial<Record<OtherApp, string>>;
}

/** A record as the app reads it, with every field filled in and named by `_id` alone. */
type Whole<Kind> = Required<Omit<Kind, 'id'>>;

export type StoredTable = Whole<ScheduleTable> & { accountId: string };
export type StoredCourse = Whole<Course>;
export type StoredRule = Whole<CourseSchedule> & { courseId: string };
export type StoredAdjustment = Whole<Omit<ScheduleAdjustment, 'courseId' | 'sourceScheduleId'>> & {
  sourceScheduleId: string;
};

/** Raised when stored records change their form; a new area needs no new number. */
const FORMAT = 2;

/** Everything the server remembers. */
export interface Data {
  format: number;
  accounts: Account[];
  /** By the token's digest, so that the file signs nobody in. */
  sessions: Record<string, { accountId: string }>;
  /** A student's tables stand in the student's order, the default one first. */
  tables: StoredTable[];
  courses: StoredCourse[];
  rules: StoredRule[];
  adjustments: StoredAdjustment[];
  /** By table. */
  configs: Record<string, TableConfig>;
  shareCodes: Record<string, { tableId: string; until: number }>;
  /** How often a school's period times were taken over. */
  templateUses: Record<string, number>;
  /** What every other area remembers, by its name: see `areaData`. */
  areas: Record<string, object>;
  /** The areas whose first data are in here. */
  seeded: string[];
}

const emptyData = (): Data => ({
  format: FORMAT,
  accounts: [],
  sessions: {},
  tables: [],
  courses: [],
  rules: [],
  adjustments: [],
  configs: {},
  shareCodes: {},
  templateUses: {},
  areas: {},
  seeded: [],
});

/**
 * An area declares its own part of the data beside its endpoints. The part starts empty, in an older file too, and so
 * does whatever is added to it later.
 *
 *   const kept = areaData('community', { posts: [] as StoredPost[] });
 *   kept(data).posts.push(post);
 */
export function areaData<Contents extends object>(area: string, empty: Contents) {
  return ({ areas }: Data): Contents => {
    const contents = (areas[area] ??= {});
    return Object.assign(contents, { ...structuredClone(empty), ...contents });
  };
}

export const newId = () => randomBytes(12).toString('hex');

export const newAccount = (address: string): Account => ({
  _id: newId(),
  email: address,
  nickname: '',
  avatar: '',
  gender: 0,
  introduction: '',
  school_id: '',
  school_name: '',
  department: '',
  enrollment_year: null,
  school_changes: [],
  profile_completed: false,
});

export interface Store {
  data: Data;
  /** Before anybody hears that a change is done: the server may end at any moment. */
  save(): void;
  /** The bytes of uploaded pictures, videos and documents. */
  files: {
    write(key: string, bytes: Uint8Array): void;
    read(key: string): Uint8Array | null;
  };
}

/** Without a folder everything stays in memory. `seed` adds what the data don't hold yet. */
export function openStore(folder: string | null, seed: (data: Data) => void, say: (line: string) => void): Store {
  if (!folder) {
    const files = new Map<string, Uint8Array>();
    const data = emptyData();
    seed(data);
    return {
      data,
      save() {},
      files: { write: (key, bytes) => void files.set(key, bytes), read: (key) => files.get(key) ?? null },
    };
  }

  const file = join(folder, 'data.json');
  const data = readData(file, say) ?? emptyData();
  seed(data);
  const store: Store = {
    data,
    save: () => replaceFile(file, JSON.stringify(data)),
    files: {
      write: (key, bytes) => replaceFile(join(folder, key), bytes),
      read: (key) => readIfThere(join(folder, key)),
    },
  };
  store.save();
  return store;
}

export const removeStored = (folder: string) => rmSync(folder, { recursive: true, force: true });

/** A reader finds the old content or the new one, never half of it. */
function replaceFile(file: string, content: string | Uint8Array) {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(`${file}.new`, content);
  renameSync(`${file}.new`, file);
}

function readIfThere(file: string): Buffer | null {
  try {
    return readFileSync(file);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return null;
    throw error;
  }
}

function readData(file: string, say: (line: string) => void): Data | null {
  const content = readIfThere(file);
  if (!content) return null;
  try {
    const data = JSON.parse(content.toString()) as Data | null;
    if (data?.format !== FORMAT) throw new Error('they come from another version');
    // Older files hold the timetables without saying so.
    return { ...emptyData(), ...data, seeded: data.seeded ?? ['timetables'] };
  } catch (error) {
    const aside = file.replace(/\.json$/, `.broken-${Date.now()}.json`);
    renameSync(file, aside);
    say(`The stored data can't be read: ${(error as Error).message}.`);
    say(`They lie in ${aside} now, and the server starts with fresh ones.`);
    return null;
  }
}
