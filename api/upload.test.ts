import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { ENV } from '@/utils/http/config';
import { isSignedOut, tokenManager } from '@/utils/http/session';
import { getFileExtension, uploadApi, uploadError, uploadPickedFiles } from './upload';

jest.mock('expo-router', () => ({ router: { replace: jest.fn() } }));
// Only a browser or a phone can draw a photo anew. That takes a moment.
let mockMoment = async () => {};
jest.mock('@/utils/files/redraw', () => ({
  redraw: async (uri: string) => {
    await mockMoment();
    return { uri };
  },
}));

const picture = 'data:image/png;base64,aGVsbG8=';

test('a file is put under its signed key, and neither a store that refuses nor a café’s sign-in page is a success', async () => {
  const written: unknown[] = [];
  let asked: string | undefined;
  let status = 200;
  let answer = '';
  let meanwhile = async () => {};
  const server = createServer(async (call, response) => {
    if (call.method === 'GET') {
      asked = call.url;
      const { port } = server.address() as AddressInfo;
      const data = {
        authorization: 'signed',
        sessionToken: 'short-lived',
        cosHost: `127.0.0.1:${port}`,
        cosKey: 'bg/u1/my picture?.png',
        fileUrl: 'https://files.example/a.png',
      };
      return response.end(JSON.stringify({ success: true, data }));
    }
    let body = '';
    for await (const piece of call) body += piece;
    written.push([call.url, call.headers.authorization, call.headers['x-cos-security-token'], body]);
    await meanwhile();
    response.writeHead(status).end(answer);
  });
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));
  ENV.apiBaseUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  expect(await uploadApi.uploadFileDirectly(picture)).toEqual({ success: true, url: 'https://files.example/a.png' });
  expect(written).toEqual([['/bg/u1/my%20picture%3F.png', 'signed', 'short-lived', 'hello']]);

  // A picker keeps the name of a photo that it has made another kind of.
  await uploadPickedFiles([{ uri: picture, fileName: 'IMG.HEIC', mimeType: 'image/png' }], 'community');
  expect(asked).toContain('type=community&ext=png');

  jest.spyOn(console, 'error').mockImplementation();
  answer = '<!DOCTYPE html><html lang="en"><h1>Welcome</h1></html>';
  expect(await uploadApi.uploadFileDirectly(picture)).toMatchObject({ success: false });

  status = 403;
  answer = 'x'.repeat(300);
  const message = `Upload failed (403): ${'x'.repeat(200)}`;
  const refused = await uploadApi.uploadFileDirectly(picture);
  expect(refused).toMatchObject({ success: false, message });
  // A student reads nothing of it.
  expect(!refused.success && uploadError(refused).message).toBe('Upload failed, please try again');

  // The next student would hand it in as their own.
  status = 200;
  answer = '';
  meanwhile = tokenManager.removeToken;
  const count = written.length;
  const late = await uploadPickedFiles([{ uri: picture }, { uri: picture }], 'community');
  expect(late.map((one) => !one.success && isSignedOut(one.error))).toEqual([true, true]);
  expect(written).toHaveLength(count + 1);
  asked = undefined;
  mockMoment = tokenManager.removeToken;
  await uploadPickedFiles([{ uri: picture }], 'community');
  expect(asked).toBeUndefined();
  server.close();
  server.closeAllConnections();
});

test.each([
  [{ uri: 'file:///cache/IMG.1.JPEG?size=2' }, 'jpeg'],
  [{ uri: 'file:///cache.dir/picture' }, 'jpg'],
  [{ uri: 'content://media/7', mimeType: 'image/WEBP' }, 'webp'],
  [{ uri: 'file:///a.png', fileName: '假期.照片1' }, 'jpg'],
  [{ uri: 'file:///a.verylong', mimeType: 'video/quicktime' }, 'mov'],
])('%j has the extension %s', (file, extension) => {
  expect(getFileExtension(file)).toBe(extension);
});
