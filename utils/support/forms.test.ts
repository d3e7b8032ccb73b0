import { translate } from '@/i18n/lookup';
import { EMPTY_TEXTS, isComplete, readSystemAddress, readTicket, toSubmission, toTicket } from './forms';

const meta = { platform: 'Android', systemVersion: 'Android 15', appVersion: '1.0.0 (1)' };

test.each([
  ['jw.school.example', 'https://jw.school.example'],
  [' jw.school.example:8080/login ', 'https://jw.school.example:8080/login'],
  ['http://jw.school.example', 'http://jw.school.example'],
  ['Http://jw.school.example', 'Http://jw.school.example'],
  ['jw school.example', undefined],
  ['ftp://jw.school.example', undefined],
])('the address "%s" of a school’s system is read as %s', (typed, address) => {
  expect(readSystemAddress(typed)).toBe(address);
});

test('a request to support a school is written so that it can be sorted and read', () => {
  const texts = { ...EMPTY_TEXTS, school: '澄江理工大学 ', username: '2026', password: ' p:1 ', contact: ' lin@example.edu ' };
  const written = toTicket(texts, [], meta, 'https://jw.example');
  expect(written).toEqual({
    content: '[系统适配]\n学校：澄江理工大学\n教务系统网址：https://jw.example\n学号/账号：2026\n密码：p:1',
    importance: 'high',
    contact: 'lin@example.edu',
    attachments: [],
    meta,
  });
  const { content } = toTicket({ ...texts, remark: 'VPN' }, [], meta, 'https://jw.example');
  expect(content).toMatch(/\n备注：VPN$/);
  expect(readTicket(content, translate)).toBe(
    'School: 澄江理工大学\nSchool System Address: https://jw.example\nUsername: 2026\nPassword: p:1\nNote: VPN',
  );
});

test('a tool needs a name in one language and something to try; what is empty isn’t sent', () => {
  const named = { ...EMPTY_TEXTS, nameEn: ' GPA ' };
  expect(isComplete('feature', named)).toBe(false);
  const whole = { ...named, codeOrLink: 'https://gpa.example' };
  expect(isComplete('feature', whole)).toBe(true);
  expect(toSubmission('feature', whole)).toEqual({
    type: 'feature',
    title_i18n: { 'en-US': 'GPA' },
    code_or_link: 'https://gpa.example',
  });
});
