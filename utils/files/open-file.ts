import { getContentUriAsync } from 'expo-file-system/legacy';
import { startActivityAsync } from 'expo-intent-launcher';

/** Without it the other app may see the file, but not read it. */
const MAY_READ = 1;

/** Opens a file of the app in another one that shows its kind. Fails when the phone has none. */
export async function openFile(uri: string): Promise<void> {
  await startActivityAsync('android.intent.action.VIEW', { data: await getContentUriAsync(uri), flags: MAY_READ });
}
