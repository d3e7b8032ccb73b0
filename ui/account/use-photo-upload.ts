import { launchImageLibraryAsync, type ImagePickerAsset } from 'expo-image-picker';
import { useState } from 'react';
import { uploadPickedFiles } from '@/api/upload';
import { useLanguage } from '@/ui/providers/language';
import { toastError, toastSuccess } from '@/utils/dialogs';

/** Lets the student pick a photo, cut to a square, and uploads it at once. */
export function usePhotoUpload(onUploaded: (url: string) => void) {
  const { t } = useLanguage();
  const [uploading, setUploading] = useState(false);

  async function choosePhoto() {
    let photo: ImagePickerAsset | undefined;
    try {
      const picked = await launchImageLibraryAsync({
        mediaTypes: ['images'],
        allowsEditing: true,
        aspect: [1, 1],
        quality: 0.8,
      });
      photo = picked.assets?.[0];
    } catch (error) {
      console.error('No photo could be picked:', error);
      return toastError(t('profileEdit.selectImageFailed'));
    }
    if (!photo) return;

    setUploading(true);
    // The name is that of the original; what was cut out of it may be of another kind.
    const { uri, mimeType } = photo;
    await uploadPickedFiles([{ uri, mimeType }], 'avatar', (result) => {
      if (!result.success) return toastError(result.message);
      onUploaded(result.url);
      toastSuccess(t('profileEdit.avatarUploadSuccess'));
    });
    setUploading(false);
  }

  return { uploading, choosePhoto };
}
