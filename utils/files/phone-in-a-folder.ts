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
  uri: string;
  constructor(...parts: (string | Entry)[]) {
    this.uri = join(...parts.map((part) => (typeof part === 'string' ? part : part.uri)));
  }
  get exists() {
    return existsSync(this.uri);
  }
  get size() {
    return this.exists ? statSync(this.uri).size : 0;
  }
  delete() {
    rmSync(this.uri, { recursive: true });
  }
}

export class Directory extends Entry {
  constructor(...parts: (string | Entry)[]) {
    super(...parts, '/');
  }
  create() {
    mkdirSync(this.uri, { recursive: true });
  }
  list(): Entry[] {
    return readdirSync(this.uri, { withFileTypes: true }).map((found) =>
      found.isDirectory() ? new Directory(this, found.name) : new File(this, found.name),
    );
  }
}

export class File extends Entry {
  /** Another app tells it of a file whose address has no name. */
  get type() {
    return this.uri.endsWith('57') ? 'application/vnd.ms-excel' : '';
  }
  async copy(to: File) {
    copyFileSync(this.uri, to.uri);
  }
  async move(to: File) {
    renameSync(this.uri, to.uri);
    this.uri = to.uri;
  }
  open() {
    return {
      readBytes: (length: number) => readFileSync(this.uri).subarray(0, length),
      writeBytes: (bytes: Uint8Array) => appendFileSync(this.uri, bytes),
      close: () => {},
    };
  }
  /** As on the phone, a download that breaks off leaves a part of the file behind. */
  static async downloadFileAsync(_url: string, to: File, { onProgress, signal }: DownloadOptions) {
    const answer = downloads.shift();
    if (answer === 404) throw new Error('response has status: 404');
    writeFileSync(to.uri, answer === 'broken off' ? 'half' : String(answer));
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
