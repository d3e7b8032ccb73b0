import { File, UploadType } from 'expo-file-system';

/** Puts a file of this phone at an address, its bytes read as they are sent. */
export const putFile = (uri: string, url: string, headers: Record<string, string>) =>
  new File(uri).upload(url, { httpMethod: 'PUT', uploadType: UploadType.BINARY_CONTENT, headers });
