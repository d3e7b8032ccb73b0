import { getWidgetHelpUrl } from './widget-help';

test.each([
  ['https://help.example/widgets?from=app', 'zh-TW', 'https://help.example/widgets?from=app&system=android&lang=zh-TW'],
  ['https://help.example/widgets', 'ko-KR', 'https://help.example/widgets?system=android&lang=ko'],
  ['https://help.example/widgets', 'en-US', 'https://help.example/widgets?system=android&lang=en'],
])('the guide at %s opens in %s', (address, language, expected) => {
  expect(getWidgetHelpUrl(address, language)).toBe(expected);
});
