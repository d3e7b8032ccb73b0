import { launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';
import { createPendingBackgroundMedia, type PendingBackgroundMedia } from '@/api/upload';
import { translate } from '@/i18n/lookup';
import { Alert, choose, confirm, toastError } from '@/utils/dialogs';

type MediaType = PendingBackgroundMedia['mediaType'];

/** A picture or video of the student's own to lie behind the timetable; nothing when they leave it at that. */
export async function pickBackground(mediaType: MediaType): Promise<PendingBackgroundMedia | undefined> {
  const source = mediaType === 'image' ? await askForSource() : (await confirmVideo()) ? 'library' : undefined;
  if (!source) return undefined;
  try {
    const open = source === 'camera' ? launchCameraAsync : launchImageLibraryAsync;
    const { assets } = await open({ mediaTypes: mediaType === 'image' ? 'images' : 'videos', quality: 0.8 });
    const [asset] = assets ?? [];
    if (!asset?.uri) return undefined;
    // Of a photo the picker makes a JPEG and keeps the name of the original; a video stays as it was.
    return createPendingBackgroundMedia(mediaType === 'image' ? { ...asset, fileName: undefined } : asset, mediaType);
  } catch (error) {
    console.warn('A background could not be picked:', error);
    // Old phones ask whether the camera's picture may be kept.
    if ((error as { code?: string }).code === 'ERR_USER_REJECTED_PERMISSIONS') {
      return void Alert.alert(translate('common.warning'), translate('schedule.settings.imagePermissionDenied'));
    }
    const fallback = mediaType === 'image' ? 'imageUploadFailed' : 'videoUploadFailed';
    toastError((error instanceof Error && error.message) || translate(`schedule.settings.${fallback}`));
    return undefined;
  }
}

const askForSource = () =>
  choose({
    title: translate('schedule.settings.selectImage'),
    answers: {
      library: translate('schedule.settings.chooseFromGallery'),
      camera: translate('schedule.settings.takePhoto'),
    },
  });

const confirmVideo = () =>
  confirm({
    title: translate('schedule.settings.videoBackgroundWarningTitle'),
    message: translate('schedule.settings.videoBackgroundWarningMessage'),
    confirmText: translate('schedule.settings.continueUpload'),
  });
