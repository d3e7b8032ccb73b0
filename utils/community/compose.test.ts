import type { Picture } from '@/utils/files/use-pictures';
import { addTypedTopic, canPublish, getComposerHandle, toggleTopic } from './compose';

const FULL = ['Campus', 'A', 'B', 'C', 'D'];

test.each([
  [['Campus'], '#Study ', ['Campus', 'Study']],
  [['Campus'], ' #Study', ['Campus', '#Study']],
  [['Campus'], 'Campus', ['Campus']],
  [['Campus'], '# ', ['Campus']],
  [FULL, 'E', FULL],
])('%j and %j typed', (topics, typed, after) => {
  expect(addTypedTopic(topics, typed)).toEqual(after);
});

test('a chip turns its topic on and off, and does nothing when five are chosen', () => {
  expect(toggleTopic(['Campus', 'Need'], 'Campus')).toEqual(['Need']);
  expect(toggleTopic(FULL, 'Need')).toEqual(FULL);
});

const sent: Picture = { key: 1, localUri: 'a', url: 'https://example.edu/a' };

test.each([
  ['blanks alone', '  \n', [], false],
  ['a picture alone', '', [sent], true],
  ['500 signs and blanks', `${'x'.repeat(500)}  `, [], true],
  ['501 signs', 'x'.repeat(501), [], false],
  ['a picture on its way', 'x', [sent, { key: 2, localUri: 'b' }], false],
  ['a failed picture', 'x', [sent, { key: 2, localUri: 'b', failed: true }], false],
])('ready or not: %s', (_, text, pictures, ready) => {
  expect(canPublish(text, pictures)).toBe(ready);
});

test.each([
  [{ school_name: 'Université de Valbrume', nickname: 'Claire' }, '@UniversitédeValbrume'],
  [{ school_name: 'School of Mines and Geology of Nordhaven' }, '@SchoolofMinesandGeologyo'],
  [{ school_name: '', email: '@a@example.edu' }, '@a@example.edu'],
  [{ nickname: '  ' }, '@user'],
  [undefined, '@user'],
])('%j goes by %s', (profile, handle) => {
  expect(getComposerHandle(profile)).toBe(handle);
});
