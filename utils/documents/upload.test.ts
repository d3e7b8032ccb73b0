import { extensionOfPicked, refusalOf, titleFromName } from './upload';

test.each([
  ['线代.PDF', 'application/zip', 'pdf'],
  ['作业', 'application/vnd.ms-excel', 'xls'],
  ['virus.exe', 'application/pdf', 'exe'],
  ['a.', 'application/pdf', 'pdf'],
])('the file "%s" of type %s counts as %s', (name, type, ext) => expect(extensionOfPicked(name, type)).toBe(ext));

test.each([
  [{ ext: 'pdf', size: 52428800 }, undefined],
  [{ ext: 'pdf', size: 52428801 }, /50MB/],
  [{ ext: 'pdf', size: 0 }, /could not be read/],
  [{ ext: 'png', size: 1 }, /pdf, doc, docx, ppt, pptx, xlsx, xls/],
])('%j is taken or refused', (file, reason) => {
  const refusal = refusalOf(file);
  if (reason) expect(refusal).toMatch(reason);
  else expect(refusal).toBeUndefined();
});

test('the title loses the last ending only, and what is too long for a title', () => {
  expect(titleFromName('v1.2 笔记.pdf')).toBe('v1.2 笔记');
  expect(titleFromName(`${'x'.repeat(101)}.pdf`)).toBe('x'.repeat(100));
});
