import { launchCameraAsync, launchImageLibraryAsync, type ImagePickerAsset } from 'expo-image-picker';
import { useRef, useState } from 'react';
import { uploadPickedFiles, type UploadType } from '@/api/upload';
import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import { toastError, toastInfo } from '@/utils/dialogs';
import { useBusy } from '@/utils/shell/use-busy';

/** A picture that goes along with what is being written. It is uploaded as soon as it is picked. */
export interface Picture {
  /** The same photo may be picked twice. */
  key: number;
  localUri: string;
  name?: string;
  mimeType?: string;
  /** In bytes. */
  size?: number;
  /** Where it lies once it is uploaded. */
  url?: string;
  failed?: boolean;
}

export const isUploading = ({ url, failed }: Picture) => !url && !failed;

interface PicturesOptions {
  most: number;
  type: UploadType;
  /** From 0 to 1. */
  quality: number;
  /** What is said when the phone doesn't let the app at its pictures, or at its camera. */
  refused: { album: TextKey; camera?: TextKey };
  /** Those of a form that opens again. */
  first?: Picture[];
}

/** The pictures of a form, and the ways to more of them. Two taps open one picker. */
export function usePictures({ most, type, quality, refused, first = [] }: PicturesOptions) {
  const [pictures, setPictures] = useState(first);
  const [picking, whilePicking] = useBusy();
  const lastKey = useRef(Math.max(0, ...first.map(({ key }) => key)));
  const room = most - pictures.length;

  /** What was removed meanwhile stays removed. */
  const settle = (key: number, outcome: Partial<Picture>) =>
    setPictures((known) => known.map((picture) => (picture.key === key ? { ...picture, ...outcome } : picture)));

  const add = (open: () => Promise<{ assets: ImagePickerAsset[] | null }>, refusal: TextKey) =>
    whilePicking(async () => {
      if (room <= 0) return;
      const picked = await open().catch((error) => {
        console.warn('No picture could be picked:', error);
        if (error.code === 'ERR_USER_REJECTED_PERMISSIONS') toastInfo(translate(refusal));
        else toastError(translate('profileEdit.selectImageFailed'));
      });
      // A browser lets the student pick more than there is room for.
      const files = (picked?.assets ?? []).slice(0, room).map((asset) => ({ ...asset, key: ++lastKey.current }));
      const added = files.map(({ key, uri, fileName, mimeType, fileSize }) => ({
        key,
        localUri: uri,
        name: fileName ?? undefined,
        mimeType,
        size: fileSize,
      }));
      setPictures((known) => [...known, ...added]);
      void uploadPickedFiles(files, type, (result, { key }) =>
        settle(key, result.success ? { url: result.url } : { failed: true }),
      );
    });

  const images = { mediaTypes: 'images', quality } as const;
  return {
    pictures,
    canAdd: room > 0 && !picking,
    isUploading: pictures.some(isUploading),
    pick: () =>
      add(
        () => launchImageLibraryAsync({ ...images, allowsMultipleSelection: true, selectionLimit: room }),
        refused.album,
      ),
    takePhoto: () => add(() => launchCameraAsync(images), refused.camera ?? refused.album),
    remove: (gone: Picture[]) => setPictures((known) => known.filter(({ key }) => !gone.some((one) => one.key === key))),
  };
}

export type Pictures = ReturnType<typeof usePictures>;
