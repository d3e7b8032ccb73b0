import { requireOptionalNativeModule } from 'expo';

interface FontWeights {
  add(family: string, file: string): Promise<void>;
}

/** Expo makes a font known in one weight; for bold texts Android would then take its own font. */
export const addFontWeights = async (family: string, file: string) =>
  requireOptionalNativeModule<FontWeights>('FontWeights')?.add(family, file);
