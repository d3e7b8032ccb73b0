import {
  appendFileSync,
  copyFileSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { DownloadOptions } from 'expo-file-system';

/** For tests: `expo-file-system` with the files of a phone in a new folder of this computer. */

/** What the next downloads bring: a text, a refusal, or a line that breaks off. */
export const downloads: (string | 404 | 'broken off')[] = [];

class Entry {
  /** Names stand in it as in an address of the web. */
  uri: string;
  constructor(...parts: (string | Entry)[]) {
    this.uri = join(...parts.map((part) => (typeof part === 'string' ? part : part.uri)));
  }
  get path() {
    const refused = /[[\]|^`]/.exec(this.uri);
    if (refused) throw new Error(`Illegal character in path at index ${refused.index}: ${this.uri}`);
    return decodeURIComponent(this.uri);
  }
  get exists() {
    return existsSync(this.path);
  }
  get size() {
    return this.exists ? statSync(this.path).size : 0;
  }
  delete() {
    rmSync(this.path, { recursive: true });
  }
}

export class Directory extends Entry {
  constructor(...parts: (string | Entry)[]) {
    super(...parts, '/');
  }
  create() {
    mkdirSync(this.path, { recursive: true });
  }
  list(): Entry[] {
    return readdirSync(this.path, { withFileTypes: true }).map((found) =>
      found.isDirectory() ? new Directory(this, found.name) : new File(this, encodeURIComponent(found.name)),
    );
  }
}

export class File extends Entry {
  /** Another app tells it of a file whose address has no name. */
  get type() {
    return this.uri.endsWith('57') ? 'application/vnd.ms-excel' : '';
  }
  async copy(to: File) {
    copyFileSync(this.path, to.path);
  }
  async move(to: File) {
    renameSync(this.path, to.path);
    this.uri = to.uri;
  }
  open() {
    return {
      readBytes: (length: number) => readFileSync(this.path).subarray(0, length),
      writeBytes: (bytes: Uint8Array) => appendFileSync(this.path, bytes),
      close: () => {},
    };
  }
  /** As on the phone, a download that breaks off leaves a part of the file behind. */
  static async downloadFileAsync(url: string, to: File, { onProgress, signal }: DownloadOptions) {
    if (/[^!#-;=?-Z_a-z~]|%(?![\da-f]{2})/i.test(url)) throw new Error(`Illegal character in ${url}`);
    const answer = downloads.shift();
    if (answer === 404) throw new Error('response has status: 404');
    writeFileSync(to.path, answer === 'broken off' ? 'half' : String(answer));
    onProgress?.({ bytesWritten: to.size, totalBytes: -1 });
    if (answer === 'broken off' || signal?.aborted) throw new Error('unexpected end of stream');
  }
}

const home = mkdtempSync(join(tmpdir(), 'phone-'));
export const Paths = {
  cache: new Directory(home, 'cache'),
  document: new Directory(home, 'files'),
  /** In bytes. */
  availableDiskSpace: 1000,
};
Paths.cache.create();
export const UploadType = {};
export const FileMode = {};
