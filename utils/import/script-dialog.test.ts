import { answerOf, readScriptDialog } from './script-dialog';

const read = (kind: string, options?: object) => readScriptDialog({ requestId: 'a', kind, options })!;

test('what a school’s script asks is put in order', () => {
  const terms = Array.from({ length: 150 }, (_, place) => ({ value: place === 9 ? undefined : place }));
  const { options, actions } = read('select', { options: terms, confirmText: 'Read it' });
  expect(options).toHaveLength(99);
  expect(options[1]).toEqual({ label: '1', value: '1', description: undefined, disabled: false });
  expect(actions.map(({ text }) => text)).toEqual(['Cancel', 'Read it']);

  expect(read('multiSelect', { selectedValues: [1, null, 'b'] }).selectedValues).toEqual(['1', 'b']);
  expect(read('dialog', { actions: Array(6).fill({ text: 'Go' }) }).actions).toHaveLength(4);
  expect(read('dialog').actions).toEqual([{ id: 'confirm', text: 'Confirm', style: 'default' }]);
  expect(readScriptDialog({ requestId: 'a', kind: 'video' })).toBeUndefined();
  expect(readScriptDialog({ kind: 'dialog' })).toBeUndefined();
});

test.each([
  ['dialog', 'cancel', 'cancel'],
  ['prompt', 'cancel', null],
  ['prompt', 'default', 'typed'],
  ['multiSelect', 'default', []],
  ['select', 'default', null],
] as const)('a %s that ends with a %s button', (kind, style, answer) => {
  const button = { id: style, text: '', style };
  expect(answerOf(read(kind), button, { typed: 'typed', selected: [] })).toEqual(answer);
});
