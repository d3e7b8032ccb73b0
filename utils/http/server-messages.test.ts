import { patchServerMessages, translateServerMessage } from './server-messages';

test.each([
  ['  学校不存在 ', 'School not found'],
  ['学校不存在。', '学校不存在。'],
  ['保存失败: disk full', 'Save failed: disk full'],
  ['保存失败：', '保存失败：'],
  ['保存失败：two\nlines', '保存失败：two\nlines'],
  ['解析失败：未找到可用的 HTML 解析规则', 'No available HTML parsing rule was found'],
  ['constructor', 'constructor'],
  [5, undefined],
])('%j reads %j', (message, shown) => {
  expect(translateServerMessage(message)).toBe(shown);
});

test('a reply is copied only when a message of it changes', () => {
  const known = { success: false, message: '无效的ID', data: { message: '无效的ID' } };
  expect(patchServerMessages(known)).toEqual({ ...known, message: 'Invalid ID' });
  expect(known.message).toBe('无效的ID');
  const unknown = { message: 'Hello', errorMessage: 5 };
  expect(patchServerMessages(unknown)).toBe(unknown);
});
