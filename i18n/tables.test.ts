import { LANGUAGES, type LanguageCode } from './languages';
import { getNestedValue } from './lookup';
import { loadTable } from './tables';

type Node = string | readonly string[] | { readonly [name: string]: Node };

/** Every text of a table under its dotted key; those of an array under the key and their index. */
const flatten = (node: Node, path = ''): [string, string][] =>
  typeof node === 'string'
    ? [[path, node]]
    : Object.entries(node).flatMap(([name, child]) => flatten(child, path ? `${path}.${name}` : name));

const placeholders = (text: string) => (text.match(/\{\w+\}/g) ?? []).sort().join();
const lineBreaks = (text: string) => text.split('\n').length - 1;

/** Texts that a language words in a form of its own. */
const ownForm: Partial<Record<LanguageCode, string[]>> = {
  'zh-CN': ['feedback.adaptationTipContent'],
  'ja-JP': ['documents.fileOpenFailed'],
  'ko-KR': ['documents.fileOpenFailed'],
};

describe.each(LANGUAGES.map(({ code }) => code))('%s', (code) => {
  test('has every text, each with its placeholders and lines', async () => {
    const { one = {}, ...table } = await loadTable(code);
    const texts = new Map(flatten(table));
    const { one: _, ...model } = await loadTable('en-US');
    const english = new Map(flatten(model));

    expect([...texts.keys()].sort()).toEqual([...english.keys()].sort());
    expect(table.schedule.dayNames).toHaveLength(7);
    expect(table.schedule.dayNamesFull).toHaveLength(7);
    expect(table.schedule.monthNames).toHaveLength(12);

    const faults = [...texts].flatMap(([key, text]) => {
      const model = english.get(key) ?? '';
      if (!text.trim()) return `${key} is empty`;
      if (ownForm[code]?.includes(key)) return [];
      if (placeholders(text) !== placeholders(model)) return `${key} has other placeholders`;
      return lineBreaks(text) === lineBreaks(model) ? [] : `${key} has other line breaks`;
    });
    expect(faults).toEqual([]);
    for (const [key, text] of Object.entries(one)) expect([key, placeholders(text)]).toEqual([key, placeholders(texts.get(key) ?? '')]);
  });

  test('texts that name another text name it as it reads', async () => {
    const table = await loadTable(code);
    expect(table.common.loginFirst).toBe(table.profile.loginFirst);
    expect(table.privacyConsent.tip).toContain(table.privacyConsent.agree);
    expect(table.schedule.importExcelImageTipMessage).toContain(table.schedule.systemAdaptation);
  });
});

/** The course cell shrinks exactly these two to fit; any other wording would be cut off. */
test('the Chinese labels of courses outside the week keep their wording', async () => {
  expect((await loadTable('zh-CN')).schedule.notThisWeekLabel).toBe('[非本周]');
  expect((await loadTable('zh-TW')).schedule.notThisWeekLabel).toBe('[非本週]');
});

describe('looking up a text', () => {
  test.each([
    ['fills what it is given', 'time.minutesAgo', { minutes: 0 }, '0 min ago'],
    ['counts to one', 'time.hoursAgo', { hours: 1 }, '1 hour ago'],
    ['leaves a placeholder without a value', 'time.minutesAgo', { hours: 5 }, '{minutes} min ago'],
    ['fills a value once, whatever it holds', 'time.minutesAgo', { minutes: '{minutes}' }, '{minutes} min ago'],
    [
      'leaves other braces alone',
      'partner.localParseErrorReturnObject',
      { courses: 3 },
      'Parse code must return object { scheduleConfig, courses }',
    ],
  ])('%s', async (_, key, params, expected) => {
    expect(getNestedValue(await loadTable('en-US'), key, params)).toBe(expected);
  });

  test.each(['common', 'schedule.dayNames', 'grade.ranking.dorm', 'common.constructor'])(
    'answers %s, which is no text, with the key itself',
    async (key) => {
      const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
      expect(getNestedValue(await loadTable('en-US'), key)).toBe(key);
      expect(warn).toHaveBeenCalledWith(`Translation key not found: ${key}`);
      warn.mockRestore();
    },
  );
});
