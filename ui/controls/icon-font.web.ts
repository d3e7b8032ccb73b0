import Ionicons from '@expo/vector-icons/Ionicons';
import { Asset } from 'expo-asset';

/**
 * In no style sheet: Expo writes all its fonts into one, and each that joins them makes the browser read the others
 * anew. All signs on the screen would turn into boxes for a moment.
 */
export async function loadIconFont() {
  const [[family, file]] = Object.entries(Ionicons.font);
  document.fonts.add(await new FontFace(family, `url("${Asset.fromModule(file).uri}")`).load());
}
