import { dirname, join } from 'node:path';
import { readDay, readRowPeriods } from './timetable';

/** A line of text, and where it stands in the picture. */
interface Line {
  text: string;
  left: number;
  right: number;
  top: number;
  bottom: number;
}

const middle = ({ left, right }: Line) => (left + right) / 2;
const height = ({ top, bottom }: Pick<Line, 'top' | 'bottom'>) => (top + bottom) / 2;

const nearest = <One>(all: One[], distance: (one: One) => number) =>
  all.reduce((best, one) => (distance(one) < distance(best) ? one : best));

/**
 * The timetable in a picture, as a table of HTML; empty when there is none. It reads printed tables with weekdays above
 * and periods at the left, in the place of the production server's model, which reads any.
 */
export async function readPictureTable(file: Buffer): Promise<string> {
  const lines = await recognise(file);
  const days = lines.filter(({ text }) => readDay(text) && text.length <= 9);
  if (days.length < 5) return '';
  const edge = Math.min(...days.map(({ left }) => left));
  const head = Math.max(...days.map(({ bottom }) => bottom));
  const rows = lines.filter((line) => line.right < edge && line.top > head && readRowPeriods(line.text));
  if (!rows.length) return '';

  const cells = new Map<string, string[]>();
  for (const day of days) {
    const column = lines.filter(
      (line) => line.top > head && line.right > edge && nearest(days, (one) => Math.abs(middle(one) - middle(line))) === day,
    );
    for (const block of blocksIn(column)) {
      const place = height({ top: block[0].top, bottom: block[block.length - 1].bottom });
      const row = nearest(rows, (one) => Math.abs(height(one) - place));
      const key = `${rows.indexOf(row)} ${days.indexOf(day)}`;
      cells.set(key, [...(cells.get(key) ?? []), block.map(({ text }) => escape(text)).join('<br>')]);
    }
  }
  const body = rows.map(({ text }, row) => {
    const classes = days.map((_, day) => `<td>${(cells.get(`${row} ${day}`) ?? []).join('<br><br>')}</td>`);
    return `<tr><td>${escape(text)}</td>${classes.join('')}</tr>`;
  });
  return `<table><tr><td></td>${days.map(({ text }) => `<td>${escape(text)}</td>`).join('')}</tr>${body.join('')}</table>`;
}

const escape = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

/** Lines close below each other belong to one class. */
function blocksIn(column: Line[]): Line[][] {
  const blocks: Line[][] = [];
  for (const line of column.toSorted((a, b) => a.top - b.top)) {
    const last = blocks.at(-1)?.at(-1);
    if (last && line.top - last.bottom < 0.95 * (last.bottom - last.top)) blocks[blocks.length - 1].push(line);
    else blocks.push([line]);
  }
  return blocks;
}

/** Wholly on this machine. Loaded when first needed, so that the server starts quickly. */
async function recognise(file: Buffer): Promise<Line[]> {
  const [{ default: sharp }, { createWorker }] = await Promise.all([import('sharp'), import('tesseract.js')]);
  // A strip one point wide would be made millions high.
  const size = { width: 2200, height: 20_000, fit: 'inside' } as const;
  const picture = await sharp(file).rotate().flatten({ background: '#fff' }).greyscale().resize(size).png().toBuffer();

  const langPath = join(dirname(require.resolve('@tesseract.js-data/chi_sim/package.json')), '4.0.0');
  const worker = await createWorker('chi_sim', 1, { langPath, gzip: true, cacheMethod: 'none' });
  try {
    // Scattered text: each line of a cell stands for itself.
    await worker.setParameters({ tessedit_pageseg_mode: '11' as never, preserve_interword_spaces: '1' });
    const { data } = await worker.recognize(picture, {}, { blocks: true });
    const lines = data.blocks?.flatMap(({ paragraphs }) => paragraphs.flatMap((paragraph) => paragraph.lines)) ?? [];
    return lines.map(({ text, bbox }) => ({ text: text.trim(), left: bbox.x0, right: bbox.x1, top: bbox.y0, bottom: bbox.y1 }));
  } finally {
    // Else the process never ends.
    await worker.terminate();
  }
}
