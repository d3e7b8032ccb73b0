import { loadAsync } from 'expo-font';
import { addFontWeights } from '@/modules/font-weights';
import { deleteFile, deleteFolder, downloadFile, fileSize, folderIn } from '@/utils/files/local-files';

/** Anything smaller is a mirror's notice, not a font. */
const SMALLEST_FONT = 10_240;

const fontFolder = () => folderIn('document', 'custom-fonts');

/** Gives the texts a font, from the file on the phone or else from the first source that has it. */
export async function registerFont(family: string, fileName: string, sources: string[]) {
  const file = await ensureFontFile(family, fileName, sources);
  try {
    await loadAsync({ [family]: file });
    await addFontWeights(family, file);
  } catch (error) {
    // Whatever it is, it isn't a font: next time the sources are asked again.
    deleteFile(file);
    throw error;
  }
}

async function ensureFontFile(family: string, fileName: string, sources: string[]): Promise<string> {
  const folder = fontFolder();
  if (((await fileSize(folder + fileName)) ?? 0) >= SMALLEST_FONT) return folder + fileName;
  let failure: unknown;
  for (const source of sources) {
    try {
      return await downloadFile(source, folder, fileName, { smallest: SMALLEST_FONT });
    } catch (error) {
      failure = error;
      console.warn(`The font ${family} could not be fetched from ${source}:`, error);
    }
  }
  const reason = failure instanceof Error && failure.message ? `: ${failure.message}` : '';
  throw new Error(`Failed to download ${family} from all configured sources${reason}`);
}

export const deleteFontFiles = async () => deleteFolder(fontFolder());
