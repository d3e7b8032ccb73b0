import { BEGINNING, requireFile, type DownloadOptions } from './download-options';

/** A browser keeps what it loads by itself. */
export const keepsFiles = false;

/** A page has no folders: what it holds lies at an address of its own, until it is closed. */
export const folderIn = (_base: 'cache' | 'document', ..._path: string[]): string => 'blob:';

/** The name stands behind the address as its last part, where it is found as in any other. */
const hold = (file: Blob, name: string) => `${URL.createObjectURL(file)}#/${encodeURIComponent(name)}`;

async function read(uri: string): Promise<Response> {
  const response = await fetch(uri);
  if (!response.ok) throw new Error(`The file could not be read: ${response.status}`);
  return response;
}

export const fileSize = async (uri: string): Promise<number | undefined> => (await (await read(uri)).blob()).size;

export const fileType = async (uri: string): Promise<string> => (await (await read(uri)).blob()).type;

export const folderSize = (_folder: string): number => 0;

export const readBytes = async (uri: string): Promise<Uint8Array> =>
  new Uint8Array(await (await read(uri)).arrayBuffer());

export async function readBase64(uri: string): Promise<string> {
  const file = await (await read(uri)).blob();
  return new Promise((done, fail) => {
    const reader = new FileReader();
    reader.onload = () => done(String(reader.result).replace(/^[^,]*,?/, ''));
    reader.onerror = () => fail(reader.error);
    reader.readAsDataURL(file);
  });
}

export const copyFile = async (uri: string, _folder: string, name: string): Promise<string> =>
  hold(await (await read(uri)).blob(), name);

export const writeText = async (text: string, _folder: string, name: string): Promise<string> => hold(new Blob([text]), name);

export const writeBytes = async (bytes: Uint8Array, _folder: string, name: string): Promise<string> =>
  hold(new Blob([bytes as BlobPart]), name);

/** The browser finds one by itself. */
export const freeName = async (_folder: string, name: string, _size?: number): Promise<string> => name;

export async function downloadFile(
  url: string,
  _folder: string,
  name: string,
  options: DownloadOptions = {},
): Promise<string> {
  const { body, headers } = await read(url);
  const totalBytes = Number(headers.get('content-length') ?? 0);
  let bytesWritten = 0;
  const counted = body?.pipeThrough(
    new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
      transform(piece, rest) {
        bytesWritten += piece.length;
        options.onProgress?.({ bytesWritten, totalBytes });
        rest.enqueue(piece);
      },
    }),
  );
  const file = await new Response(counted, { headers }).blob();
  requireFile(file.size, new Uint8Array(await file.slice(0, BEGINNING).arrayBuffer()), options);
  return hold(file, name);
}

export const deleteFile = (uri: string): void => URL.revokeObjectURL(uri.split('#')[0]);

export const deleteFolder = (_folder: string): void => {};

/** The bytes of a picked file are read first. */
export async function putFile(uri: string, url: string, headers: Record<string, string>) {
  const response = await fetch(url, { method: 'PUT', headers, body: await (await read(uri)).blob() });
  return { status: response.status, body: await response.text() };
}
