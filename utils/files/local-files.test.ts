import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { copyFile, downloadFile, fileSize, readBytes } from './local-files';
import { fileNameFromUri } from './open-files';

test('a browser holds a downloaded file under its name, and no error page in its place', async () => {
  const answers = [
    [200, 'whole file'],
    [503, 'sorry'],
    [200, ''],
    [200, '\n<!DOCTYPE html><title>Welcome</title>'],
    [200, '<script>top.location="http://10.0.0.1"</script>'],
    [200, '<html><table><td>1</td></table></html>'],
  ] as const;
  let call = 0;
  const server = createServer((_, response) => {
    const [status, body] = answers[call++];
    response.writeHead(status, { 'content-length': body.length }).end(body);
  });
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;

  const progress: number[] = [];
  const file = await downloadFile(url, '', 'C#入门 100%.pdf', {
    onProgress: ({ bytesWritten, totalBytes }) => progress.push(bytesWritten / totalBytes),
  });
  expect(progress.at(-1)).toBe(1);
  const copy = await copyFile(file, '', fileNameFromUri(file, ''));
  expect(new TextDecoder().decode(await readBytes(copy))).toBe('whole file');
  expect(await fileSize(copy)).toBe(10);

  await expect(downloadFile(url, '', 'a')).rejects.toThrow('503');
  await expect(downloadFile(url, '', 'a')).rejects.toThrow('too small');
  // A café's sign-in page is no file, unless the file is such a page by itself.
  for (let time = 0; time < 2; time++) await expect(downloadFile(url, '', 'a.pdf')).rejects.toThrow('web page');
  expect(await downloadFile(url, '', 'a.xls', { size: 38 })).toMatch(/a\.xls$/);
  server.close();
  server.closeAllConnections();
});
