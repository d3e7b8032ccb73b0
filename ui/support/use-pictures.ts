import { launchImageLibraryAsync, type ImagePickerAsset } from 'expo-image-picker';
import { useState } from 'react';
import type { FeedbackAttachment } from '@/api/feedback';
import { uploadPickedFiles } from '@/api/upload';
import { useLanguage } from '@/ui/providers/language';
import { toastError } from '@/utils/dialogs';
import { fileNameFromUri } from '@/utils/files/open-files';
import { useBusy } from '@/utils/shell/use-busy';

export const MOST_PICTURES = 6;

/** Told apart by their place on the phone alone: two of the same are one. */
export interface PendingAttachment extends Omit<FeedbackAttachment, 'url'> {
  localUri: string;
  uploading: boolean;
  /** Once it is uploaded. A picture that is neither uploaded nor on its way has failed. */
  url?: string;
}

const toPending = ({ uri, fileName, mimeType, fileSize }: ImagePickerAsset): PendingAttachment => ({
  localUri: uri,
  name: fileName || fileNameFromUri(uri, 'image.jpg'),
  mimeType: mimeType || 'image/jpeg',
  size: fileSize ?? 0,
  uploading: true,
});

/** The screenshots that go along. Each is uploaded as soon as it is picked, so that sending takes no time. */
export function usePictures() {
  const { t } = useLanguage();
  const [pictures, setPictures] = useState<PendingAttachment[]>([]);
  const [picking, whilePicking] = useBusy();
  const room = MOST_PICTURES - pictures.length;

  const add = () =>
    whilePicking(async () => {
      const options = { mediaTypes: 'images', quality: 0.8, allowsMultipleSelection: true, selectionLimit: room } as const;
      const picked = await launchImageLibraryAsync(options).catch((error: Error) => {
        console.warn('No picture could be picked:', error);
        toastError(error.message || t('common.networkError'));
      });
      // A browser lets a student choose any number.
      const chosen = picked?.assets?.slice(0, room) ?? [];
      setPictures((last) => [...last, ...chosen.map(toPending)]);
      void uploadPickedFiles(chosen, 'attachment', (result, { uri }) => {
        const outcome = { uploading: false, url: result.success ? result.url : undefined };
        setPictures((last) => last.map((one) => (one.localUri === uri ? { ...one, ...outcome } : one)));
      });
    });

  return {
    pictures,
    add,
    canAdd: room > 0 && !picking,
    uploading: pictures.some(({ uploading }) => uploading),
    remove: (gone: PendingAttachment[]) =>
      setPictures((last) => last.filter(({ localUri }) => !gone.some((one) => one.localUri === localUri))),
  };
}
