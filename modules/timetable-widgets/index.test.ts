import { hasTimetableWidgets, setWidgetLanguageCode } from '.';

jest.mock('expo-application', () => ({ applicationId: 'app.morvik' }));

const module = { setWidgetLanguageCode: jest.fn() };
const install = (widgets?: object) =>
  Object.assign(globalThis, { ExpoDomWebView: {}, expo: { modules: { TimetableWidgetsModule: widgets } } });

test('a phone without the widget module has no widgets; an older module may have some', async () => {
  install();
  expect(await hasTimetableWidgets()).toBe(false);
  install(module);
  expect(await hasTimetableWidgets()).toBe(true);
});

test('the widgets are told a language once, and a change right after another one is dropped', async () => {
  install(module);
  let now = 1000;
  jest.spyOn(Date, 'now').mockImplementation(() => now);
  const told = () => module.setWidgetLanguageCode.mock.calls.map(([code]) => code);

  expect(await Promise.all(['en', 'en', 'ja'].map(setWidgetLanguageCode))).toEqual([true, true, true]);
  expect(told()).toEqual(['en']);
  now += 100;
  await setWidgetLanguageCode('ja');
  expect(told()).toEqual(['en', 'ja']);
});
