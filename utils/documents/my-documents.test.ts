import { normalizeContributionLogsRes, normalizeMyDocumentsRes, toContributionLine } from './my-documents';

test.each([
  [{ success: true, data: [{}], total: 45, current: 2, pageSize: 20 }, { total: 45, page: 2, limit: 20, totalPages: 3 }],
  [{ success: true, data: [{}] }, { total: 1, page: 1, limit: 20, totalPages: 1 }],
  [{ success: true, data: { list: [{}], current: 3, pageSize: 10 } }, { total: 0, page: 3, limit: 10, totalPages: 1 }],
  [{ success: false, data: [{}] }, undefined],
  [{ success: true, data: { total: 3 } }, undefined],
])('a page is read in either form: %j', (reply, page) => {
  expect(normalizeMyDocumentsRes(reply as never)).toEqual(page && { ...page, list: [{}] });
  expect(normalizeContributionLogsRes(reply as never)?.totalPages).toBe(page?.totalPages);
});

test.each([
  [{ type: 'download_spend', amount: '-5', desc: ' 线代 ' }, { type: 2, amount: -5, description: '线代' }],
  [{ type: 3, amount: '15', description: 'x', related_id: { title: '高数' } }, { type: 3, amount: 15, description: '高数' }],
  [{ type: 'gift', amount: 'many', description: 'x', relatedId: '1' }, { type: 0, amount: 0, description: 'x' }],
  [{ _id: { $oid: '7f' }, amount: NaN, related_id: { file_name: 'a.pdf' } }, { _id: '7f', type: 0, amount: 0, description: 'a.pdf' }],
])('a change of points is read from %j', (entry, line) => expect(toContributionLine(entry)).toMatchObject(line));
