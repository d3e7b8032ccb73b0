import { launchCameraAsync, launchImageLibraryAsync, type ImagePickerAsset } from 'expo-image-picker';
import { useRef, useState } from 'react';
import { uploadPickedFiles } from '@/api/upload';
import { translate } from '@/i18n/lookup';
import { toastInfo } from '@/utils/dialogs';
import { isUploading, MAX_PICTURES, type Picture } from '@/utils/community/compose';
import { useBusy } from '@/utils/shell/use-busy';

const QUALITY = 0.82;

/** The pictures of a post that is being written. They are on their way as soon as they are picked. */
export function usePictures() {
  const [pictures, setPictures] = useState<Picture[]>([]);
  const [, whilePicking] = useBusy();
  const lastKey = useRef(0);

  const free = MAX_PICTURES - pictures.length;
  const isFull = free <= 0 || pictures.some(isUploading);

  /** What was removed meanwhile stays removed. */
  const settle = (key: number, outcome: Partial<Picture>) =>
    setPictures((known) => known.map((picture) => (picture.key === key ? { ...picture, ...outcome } : picture)));

  function upload(assets: ImagePickerAsset[] | null | undefined) {
    // A browser lets the student pick more than there is room for.
    const files = (assets ?? []).slice(0, free).map(({ uri, fileName, mimeType }) => ({ uri, fileName, mimeType, key: ++lastKey.current }));
    setPictures((known) => [...known, ...files.map(({ key, uri }) => ({ key, localUri: uri }))]);
    void uploadPickedFiles(files, 'community', (result, { key }) =>
      settle(key, result.success && result.url ? { url: result.url } : { failed: true }),
    );
  }

  const pick = () =>
    whilePicking(async () => {
      if (isFull) return;
      const options = { mediaTypes: 'images' as const, allowsMultipleSelection: true, selectionLimit: free, quality: QUALITY };
      const picked = await launchImageLibraryAsync(options).catch(() => toastInfo(translate('community.compose.albumPermission')));
      upload(picked?.assets);
    });

  const takePhoto = () =>
    whilePicking(async () => {
      if (isFull) return;
      const taken = await launchCameraAsync({ mediaTypes: 'images', quality: QUALITY }).catch(() =>
        toastInfo(translate('community.compose.cameraPermission')),
      );
      upload(taken?.assets);
    });

  const remove = (key: number) => setPictures((known) => known.filter((picture) => picture.key !== key));

  return { pictures, isFull, pick, takePhoto, remove };
}
