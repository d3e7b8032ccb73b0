import { Directory, File, FileMode, Paths } from 'expo-file-system';
import { fetch } from 'expo/fetch';
import { NoRoomError } from '@/utils/files/download-options';
import { fileIn, freeName, hasRoom } from '@/utils/files/local-files';
import type { FetchedFile } from './page-files';

/** A server that says nothing for so long won't go on. */
const LONGEST_SILENCE = 60_000;

/**
 * Loads a file into a folder, where it has no name yet, for as long as it is wanted. It asks with the cookies of the web
 * views, as the package's own downloads don't: most of what a school offers is for whoever has signed in there.
 */
export async function fetchFile(
  url: string,
  folder: string,
  isWanted: () => boolean,
  userAgent?: string,
): Promise<FetchedFile> {
  new Directory(folder).create({ intermediates: true, idempotent: true });
  // What is left there when the app is closed meanwhile, the phone clears away.
  const part = new File(Paths.cache, `${Date.now()}.part`);
  const drop = () => {
    if (part.exists) part.delete();
  };
  const patience = new AbortController();
  const wait = () => setTimeout(() => patience.abort(), LONGEST_SILENCE);
  let timer = wait();
  try {
    const headers = userAgent ? { 'User-Agent': userAgent } : undefined;
    const answer = await fetch(url, { headers, signal: patience.signal });
    const size = await write(answer.body, part, (loaded) => {
      clearTimeout(timer);
      if (!isWanted()) throw new Error('Nobody waits for the file any more');
      if (!hasRoom(loaded)) throw new NoRoomError(`The phone has no room after ${loaded} bytes`);
      timer = wait();
    });
    // Of a line that breaks off at once, the package tells only the end.
    if (size < Number(answer.headers.get('Content-Length'))) throw new Error(`The file broke off after ${size} bytes`);
    return {
      status: answer.status,
      headers: Object.fromEntries(answer.headers),
      async keep(name) {
        // Some files are opened week after week.
        await part.move(fileIn(folder, await freeName(folder, name, part.size)), { overwrite: true });
        return part.uri;
      },
      drop,
    };
  } catch (error) {
    patience.abort();
    drop();
    throw error;
  } finally {
    clearTimeout(timer);
  }
}

/** Piece by piece: a film is larger than what the app may hold at once. Answers with the file's bytes. */
async function write(body: ReadableStream<Uint8Array> | null, file: File, onPiece: (loaded: number) => void) {
  const handle = file.open(FileMode.WriteOnly);
  let loaded = 0;
  try {
    const reader = body?.getReader();
    for (let piece = await reader?.read(); piece?.value; piece = await reader?.read()) {
      handle.writeBytes(piece.value);
      onPiece((loaded += piece.value.length));
    }
    return loaded;
  } finally {
    handle.close();
  }
}
