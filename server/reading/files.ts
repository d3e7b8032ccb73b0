import { Refusal } from '../reply';
import { readPictureTable } from './picture';
import { readAnyTable, type PageReading } from './timetable';

/** Reads .xlsx and .xls, and the pages that many school systems save under the second name. */
export async function readSpreadsheet(file: Buffer): Promise<PageReading> {
  const isWide = file.subarray(0, 2).toString('latin1') === '\xff\xfe';
  const begin = file.subarray(isWide ? 2 : 0, 1024).toString(isWide ? 'utf16le' : 'latin1').replace(/^\xef\xbb\xbf/, '').trimStart();
  if (begin.startsWith('<') && !begin.startsWith('<?xml')) return readAnyTable(isWide ? file.toString('utf16le') : decodePage(file, begin));

  const { read, utils } = await import('@e965/xlsx');
  try {
    const { SheetNames, Sheets } = read(file);
    return readAnyTable(SheetNames.map((name) => utils.sheet_to_html(Sheets[name])).join('\n'));
  } catch {
    throw new Refusal(200, '无法读取该文件，请确认它未损坏且未设置密码');
  }
}

function decodePage(file: Buffer, begin: string): string {
  const [, told] = /charset\s*=\s*["']?([\w-]+)/i.exec(begin) ?? [];
  try {
    return new TextDecoder(told || 'utf-8', { fatal: !told }).decode(file);
  } catch {
    return new TextDecoder('gb18030').decode(file);
  }
}

export async function readPicture(file: Buffer): Promise<PageReading> {
  const table = await readPictureTable(file).catch((error) => {
    console.error('A picture could not be read:', error);
    throw new Refusal(200, '无法识别该图片，请换一张清晰的课表截图');
  });
  return readAnyTable(table);
}
