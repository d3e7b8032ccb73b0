import { translateServerMessage } from './server-messages';

test.each([
  ['  学校不存在 ', 'School not found'],
  ['学校不存在。', '学校不存在。'],
  ['保存失败: disk full', 'Save failed: disk full'],
  ['保存失败：', '保存失败：'],
  ['保存失败：two\nlines', '保存失败：two\nlines'],
  ['解析失败：未找到可用的 HTML 解析规则', 'No available HTML parsing rule was found'],
  ['constructor', 'constructor'],
])('%j reads %j', (message, shown) => {
  expect(translateServerMessage(message)).toBe(shown);
});
