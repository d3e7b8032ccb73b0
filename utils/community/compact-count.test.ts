import { formatCompactCount } from './compact-count';

test.each([
  [undefined, 'zh-CN', '0'],
  [999, 'zh-CN', '999'],
  [1000, 'zh-CN', '1.0k'],
  [1950, 'zh-CN', '1.9k'],
  [9999, 'zh-CN', '10.0k'],
  [12_300, 'zh-CN', '1.2w'],
  [123_456, 'zh-CN', '12w'],
  [1250, 'fr-FR', '1,3k'],
  [12_300, 'fr-FR', '12k'],
] as const)('%s in %s reads %s', (count, language, text) => {
  expect(formatCompactCount(count, language)).toBe(text);
});
