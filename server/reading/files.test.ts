import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { utils, write } from '@e965/xlsx';
import sharp from 'sharp';
import { LESSONS } from '../outside/practice-school/lessons';
import { readPicture, readSpreadsheet } from './files';

const sample = (name: string) => readFile(join(__dirname, '..', 'pages', 'samples', name));
const inOrder = (lessons: object[]) => lessons.map((one) => JSON.stringify(Object.entries(one).sort())).sort();

test.each([
  ['timetable.xlsx', readSpreadsheet],
  ['timetable.xls', readSpreadsheet],
  ['timetable.jpg', readPicture],
])('every class of %s is read', async (name, read) => {
  expect(inOrder((await read(await sample(name))).meetings)).toEqual(inOrder(LESSONS));
}, 60_000);

test.each([
  ['shopping.xlsx', readSpreadsheet],
  ['friends.png', readPicture],
])('%s has no class', async (name, read) => {
  expect((await read(await sample(name))).meetings).toEqual([]);
}, 60_000);

test.each([
  ['UTF-8', Buffer.from('节次\t周一\t周二\t周三\n1-2\t数学'), '数学'],
  ['GBK', Buffer.from('bddab4ce09d6dcd2bb09d6dcb6fe09d6dcc8fd0a312d3209cafdd1a7', 'hex'), '数学'],
  ['Windows-1252', Buffer.from('\tLundi\tMardi\tMercredi\n1-2\tÉconomie générale', 'latin1'), 'Économie générale'],
])('lines of text in %s under the name of a spreadsheet are read', async (_, file, courseName) => {
  expect((await readSpreadsheet(file)).meetings).toMatchObject([{ courseName, day: 1, startNode: 1, step: 2 }]);
});

test('a workbook with the timetables of two groups is refused: one of them is somebody else’s', async () => {
  const [days, first, second] = [['', '周一', '周二', '周三'], ['1-2', '数学', '物理', '化学'], ['1-2', '物理', '化学', '数学']];
  const book = (rows: string[][]) => {
    const Sheets = { a: utils.aoa_to_sheet([days, first]), b: utils.aoa_to_sheet(rows) };
    return write({ SheetNames: ['a', 'b'], Sheets }, { type: 'buffer' });
  };
  await expect(readSpreadsheet(book([days, second]))).rejects.toThrow('多张不同的课表');
  expect((await readSpreadsheet(book([days, ['3-4', '', '物理实验', '']]))).meetings).toHaveLength(4);
});

test('a sheet that claims a million rows is read as far as it holds something', async () => {
  const a = utils.aoa_to_sheet([['节次', '周一', '周二', '周三'], ['1-2', '数学']]);
  const file: Buffer = write({ SheetNames: ['a'], Sheets: { a } }, { type: 'buffer', compression: false });
  const claim = (begin: string) => '<dimension ref="A1:D1048576"/>'.padEnd(begin.length);
  const claiming = file.toString('latin1').replace(/<dimension.*<\/sheetViews>/, claim);
  expect((await readSpreadsheet(Buffer.from(claiming, 'latin1'))).meetings).toMatchObject([{ courseName: '数学', day: 1 }]);
});

test('a long strip of a picture is read at once', async () => {
  const strip = sharp({ create: { width: 10, height: 16_000, channels: 3, background: '#fff' } }).png();
  expect((await readPicture(await strip.toBuffer())).meetings).toEqual([]);
}, 20_000);

test('what is neither is refused with a sentence', async () => {
  await expect(readSpreadsheet(await sample('friends.png'))).rejects.toThrow('无法读取该文件');
  await expect(readPicture(await sample('timetable.xlsx'))).rejects.toThrow('无法识别该图片');
});
