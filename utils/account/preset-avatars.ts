import { Asset } from 'expo-asset';
import { uploadApi } from '@/api/upload';
import { Userpics } from './userpics';

/** A picture to choose: one that is on the web, or the place of a ready-made one in `Userpics`. */
export type AvatarOption = { uri: string; assetId?: undefined } | { uri?: undefined; assetId: number };

const SHOWN = 8;

/** Ready-made pictures in random order, the student's present picture before them. */
export function generateAvatarOptions(current?: string | number, random = Math.random): AvatarOption[] {
  const places = Userpics.map((_, place) => place);
  const drawn = Array.from({ length: SHOWN }, () => places.splice(Math.floor(random() * places.length), 1)[0]);
  const options: AvatarOption[] = drawn.map((assetId) => ({ assetId }));
  if (typeof current === 'string' && current) return [{ uri: current }, ...options.slice(1)];
  if (typeof current === 'number' && Userpics[current] && !drawn.includes(current)) {
    return [{ assetId: current }, ...options.slice(1)];
  }
  return options;
}

/** Other students can only see a picture that is on the web. Answers with its address there. */
export async function uploadPresetAvatarIfNeeded(avatar: string, assetId?: number): Promise<string> {
  if (assetId === undefined) return avatar;
  const picture = Asset.fromModule(Userpics[assetId]);
  // A release names a picture inside the package, which can be drawn but not read: it has to be copied out.
  if (!picture.localUri?.includes(':')) picture.downloaded = false;
  await picture.downloadAsync();
  const result = await uploadApi.uploadFileDirectly(picture.localUri ?? picture.uri, 'avatar', 'png');
  if (!result.success) throw new Error(result.message);
  return result.url;
}
