import { getDocumentDownloadPrice, normalizeDocumentId } from './documents';

test.each([
  [{ display_download_cost: 0, download_price: 10 }, 0],
  [{ display_download_cost: -1, download_price: 3 }, 3],
  [{ download_price: '3' as never }, 5],
  [{ display_download_cost: NaN }, 5],
])('%j costs %i points', (record, price) => expect(getDocumentDownloadPrice(record)).toBe(price));

test.each([
  ['a1', 'a1'],
  [{ $oid: 'a1' }, 'a1'],
  [undefined, ''],
  [7, '7'],
])('%j is the document "%s"', (value, id) => expect(normalizeDocumentId(value)).toBe(id));
