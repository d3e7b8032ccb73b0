import { OrientationLock } from 'expo-screen-orientation';
import { createTurner } from './use-landscape-toggle';

const { LANDSCAPE, PORTRAIT_UP } = OrientationLock;

test('two quick presses turn the phone there and back, one after the other', async () => {
  const turns: OrientationLock[] = [];
  const shown: boolean[] = [];
  const turner = createTurner(
    (isLandscape) => shown.push(isLandscape),
    async (turn) => void turns.push(turn),
  );
  await Promise.all([turner.toggle(), turner.toggle()]);
  expect(turns).toEqual([LANDSCAPE, PORTRAIT_UP]);
  expect(shown).toEqual([true, false]);
});

test('a phone that refuses to turn keeps its button, unless the screen was left meanwhile', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const shown: boolean[] = [];
  const turner = createTurner(
    (isLandscape) => shown.push(isLandscape),
    async (turn) => {
      if (turn === LANDSCAPE) throw new Error('refused');
    },
  );
  await turner.toggle();
  expect(shown).toEqual([true, false]);

  const late = turner.toggle();
  turner.standUpright('Failed to restore portrait');
  await late;
  expect(shown).toEqual([true, false, true, false]);
});
