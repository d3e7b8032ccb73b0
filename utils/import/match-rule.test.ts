import { bestRule } from './match-rule';

const rule = (_id: string, ...feature_codes: string[]) => ({ _id, name: _id, type: 'html', feature_codes });

test.each([
  ['the most marks win, however often one occurs', [rule('a', 'cell'), rule('b', 'grid', 'term')], 'b'],
  ['of equal ones the first wins', [rule('a', 'grid', 'cell'), rule('b', 'grid', 'term')], 'a'],
  ['marks are read exactly; empty ones and other kinds count for nothing', [rule('a', ' ', 'GRID'), { ...rule('b', 'grid'), type: 'js_inject' }], undefined],
])('%s', (_, rules, found) => {
  expect(bestRule(rules, '<grid term><cell><cell><cell>')?._id).toBe(found);
});
