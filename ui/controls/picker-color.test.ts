import { normalizePickerColor } from './picker-color';

test.each([
  ['#1677ff80', '#1677ff'],
  ['#abc', '#abc'],
  ['rgba(255, 0 ,16, 0.5)', '#ff0010'],
  ['red', '#1677FF'],
  ['', '#1677FF'],
  [undefined, '#1677FF'],
])('%p opens the picker at %s', (color, expected) => {
  expect(normalizePickerColor(color)).toBe(expected);
});
