/** The browser keeps what it loads by itself. */
export const localFileExists = (_uri: string): boolean => false;

export const downloadFile = (_url: string, _tableId: string, _name: string): Promise<string> =>
  Promise.reject(new Error('The browser keeps no files.'));

export const deleteFile = (_tableId: string, _name: string): void => {};

export const deleteFiles = (_tableId: string): void => {};
