import AsyncStorage from '@react-native-async-storage/async-storage';
import { fileNameFromUri } from '@/utils/files/open-files';
import { downloads } from '@/utils/files/phone-in-a-folder';
import { stored } from '@/utils/storage/stored';
import { getDownloadRecord, getDownloadRecordsList, removeDownloadRecord, saveDownloadRecord } from './download-records';
import { deleteLocalFile, downloadFile, getMimeTypeForFile, getTotalDownloadedSize, getUTIForFile, safeFileName } from './local-documents';

// The phone's own files, in a folder of this computer.
jest.mock('./document-files', () => jest.requireActual('./document-files.ts'));
jest.mock('@/utils/files/local-files', () => jest.requireActual('../files/local-files.ts'));
jest.mock('expo-file-system', () => jest.requireActual('@/utils/files/phone-in-a-folder'));

test.each([
  ['a/b:c?  d.pdf', 'a_b_c__d.pdf'],
  ['C#入门 100%.pdf', 'C#入门_100%.pdf'],
  ['x'.repeat(250), 'x'.repeat(200)],
  [`${'线'.repeat(90)}.pptx`, `${'线'.repeat(78)}.pptx`],
  [`${'线'.repeat(77)}😀😀.pdf`, `${'线'.repeat(77)}😀.pdf`],
])('a file system takes %s', (name, safe) => expect(safeFileName(name)).toBe(safe));

test.each([
  ['笔记.PDF', 'application/pdf', 'com.adobe.pdf'],
  ['a.rar', 'application/x-rar-compressed', 'com.rarlab.rar-archive'],
  ['photo.png', 'application/octet-stream', 'public.data'],
  ['', 'application/octet-stream', 'public.data'],
])('other apps learn that "%s" is %s', (name, mimeType, identifier) => {
  expect(getMimeTypeForFile(name)).toBe(mimeType);
  expect(getUTIForFile(name)).toBe(identifier);
});

const url = 'https://files.example/1?signature=secret';

test('a second document of the same name leaves the first alone; a broken one leaves nothing', async () => {
  downloads.push('first', 'second', 'broken off', 404, '<html>Welcome to our Wi-Fi</html>');
  const fetchOne = () => downloadFile(url, '1', '[期末] C# 笔记.pdf');
  const found = await Promise.all([fetchOne(), fetchOne()]);
  for (let time = 0; time < 3; time++) found.push(await fetchOne());
  expect(found).toMatchObject([{ success: true }, { success: true }, { success: false }, { success: false }, { success: false }]);
  expect(found.map((one) => one.success && fileNameFromUri(one.localUri, ''))).toEqual([
    '[期末]_C#_笔记.pdf',
    expect.stringMatching(/^\[期末]_C#_笔记_\d{13}\.pdf$/),
    false,
    false,
    false,
  ]);
  expect(await getTotalDownloadedSize()).toBe('firstsecond'.length);
});

test('a document whose file is gone is forgotten; one that can’t be looked for isn’t', async () => {
  downloads.push('file', 'file');
  const record = { documentTitle: '线代', fileName: 'a.pdf', fileSize: 4, student: '' };
  for (const documentId of ['1', '2']) {
    const file = await downloadFile(url, documentId, 'a.pdf');
    await saveDownloadRecord({ ...record, documentId, localUri: file.success ? file.localUri : '' });
  }
  await deleteLocalFile((await getDownloadRecord('1'))!.localUri);
  expect(await getDownloadRecord('1')).toBeNull();
  expect(await getDownloadRecordsList()).toMatchObject([{ documentId: '2' }]);

  // A store that can't be read isn't an empty one: nothing is written over it.
  const busy = new Error('busy');
  jest.mocked(AsyncStorage.getItem).mockRejectedValueOnce(busy);
  expect(await saveDownloadRecord({ ...record, documentId: '3', localUri: '' })).toBe(false);
  await Promise.all([saveDownloadRecord({ ...record, documentId: '4', localUri: '' }), removeDownloadRecord('2')]);
  expect(await getDownloadRecordsList()).toMatchObject([{ documentId: '4' }]);

  // Whoever uses the phone next finds nothing of it.
  await stored.userInfo.set({ _id: 'next' });
  expect(await getDownloadRecordsList()).toEqual([]);
});
