import { clearRuntimeCustomFonts, getLoadedRuntimeCustomFonts, loadSingleCustomFont } from './fonts';

/** What the browser offers for fonts, with a network that answers on command. */
const fetches: { family: string; end: (failure?: Error) => void }[] = [];
const nextFetch = async () => {
  while (!fetches.length) await new Promise(setImmediate);
  return fetches.shift()!;
};
class FontFace {
  constructor(readonly family: string) {}
  load = () =>
    new Promise((done, fail) =>
      fetches.push({ family: this.family, end: (failure) => (failure ? fail(failure) : done(this)) }),
    );
}

beforeAll(() => {
  Object.assign(globalThis, { FontFace, document: { fonts: new Set() } });
  jest.spyOn(console, 'warn').mockImplementation();
});

test('a font that is asked for while another one loads is fetched as well, once', async () => {
  const harmony = loadSingleCustomFont('HarmonyOSRegular');
  const xiaolai = [loadSingleCustomFont('Xiaolai'), loadSingleCustomFont('Xiaolai')];

  const first = await nextFetch();
  expect(first.family).toBe('HarmonyOSRegular');
  first.end(new Error('offline'));
  expect(await harmony).toBe(false);

  (await nextFetch()).end();
  expect(await Promise.all(xiaolai)).toEqual([true, true]);
  expect(fetches).toEqual([]);
  expect(getLoadedRuntimeCustomFonts()).toEqual(['Xiaolai']);

  await clearRuntimeCustomFonts();
  expect(getLoadedRuntimeCustomFonts()).toEqual([]);
});
