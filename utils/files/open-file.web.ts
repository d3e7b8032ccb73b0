import { shareFile } from './share-file';

/** A browser shows no file by itself: it puts the file where its downloads go. */
export const openFile = async (uri: string): Promise<void> => void (await shareFile(uri, { title: '' }));
