import { Directory, File, Paths } from 'expo-file-system';
import { loadAsync } from 'expo-font';

/** Anything smaller is a mirror's notice, not a font. */
const SMALLEST_FONT = 10_240;
/** A source that sends nothing for so long is given up. */
const PATIENCE = 15_000;

const directory = () => new Directory(Paths.document, 'custom-fonts');

/** Gives the texts a font, from the file on the phone or else from the first source that has it. */
export async function registerFont(family: string, fileName: string, sources: string[]) {
  const file = await ensureFontFile(family, fileName, sources);
  await loadAsync({ [family]: file.uri });
}

async function ensureFontFile(family: string, fileName: string, sources: string[]): Promise<File> {
  directory().create({ intermediates: true, idempotent: true });
  const file = new File(directory(), fileName);
  if (!isFont(file)) await fetchFont(family, file, sources);
  return file;
}

const isFont = (file: File) => file.exists && file.size >= SMALLEST_FONT;

async function fetchFont(family: string, file: File, sources: string[]) {
  // The font gets its name only once it is complete: half a font would be taken for a whole one.
  const part = new File(file.parentDirectory, `${file.name}.part`);
  let failure: unknown;
  for (const source of sources) {
    try {
      await download(source, part);
      if (!isFont(part)) throw new Error('Downloaded file is too small to be a valid font');
      if (file.exists) file.delete();
      await part.move(file);
      return;
    } catch (error) {
      failure = error;
      console.warn(`The font ${family} could not be fetched from ${source}:`, error);
      if (part.exists) part.delete();
    }
  }
  const reason = failure instanceof Error && failure.message ? `: ${failure.message}` : '';
  throw new Error(`Failed to download ${family} from all configured sources${reason}`);
}

async function download(source: string, file: File) {
  const giveUp = new AbortController();
  let silence = setTimeout(() => giveUp.abort(), PATIENCE);
  try {
    await File.downloadFileAsync(source, file, {
      idempotent: true,
      signal: giveUp.signal,
      onProgress: () => {
        clearTimeout(silence);
        silence = setTimeout(() => giveUp.abort(), PATIENCE);
      },
    });
  } finally {
    clearTimeout(silence);
  }
}

export async function deleteFontFiles() {
  if (directory().exists) directory().delete();
}
