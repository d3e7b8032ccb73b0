import { startServer, type LocalServer } from '../start';
import { plannedPushes } from './pushes';

let server: LocalServer;
afterEach(() => server.close());

test('reminders follow the timetable, its moved classes and what the student chose', async () => {
  // A Thursday to which a class was moved.
  const now = new Date(2026, 9, 29, 12);
  server = await startServer({ now: () => now });
  const { data } = server;
  const lin = data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  const [own, minor] = data.tables.filter(({ accountId }) => accountId === lin._id);
  const planned = () => plannedPushes(data, lin, now).map(({ at, title }) => `${at.getDate()}. ${at.toTimeString().slice(0, 5)} ${title}`);

  expect(planned()).toContain('29. 15:50 高等数学 · 教一 301');
  data.configs[own._id] = { ...data.configs[own._id], reminderMinutes: 30, enableTomorrowReminder: true, tomorrowReminderTime: '21:15' };
  expect(planned()).toContain('29. 15:30 高等数学 · 教一 301');
  expect(planned().find((push) => push.startsWith('30. 21:15'))).toMatch(/摄影基础, 18:30 程序设计基础$/);
  // An exam at the time of another class, or of its own one.
  const exam = data.rules.find(({ tableId, day, startNode }) => tableId === own._id && day === 4 && startNode === 9)!;
  exam.startNode = 7;
  data.rules.push({ ...exam, _id: 'exam', room: 'Hall 9' });
  const titles = ['高等数学 · 教一 301', '音乐鉴赏 · 艺术楼 201', '音乐鉴赏 · Hall 9'];
  expect(planned()).toEqual(expect.arrayContaining(titles.map((title) => `29. 15:30 ${title}`)));
  expect(planned().join()).not.toContain('微观经济学');
  data.configs[minor._id] = { ...data.configs[minor._id], enablePushReminder: true };
  expect(planned().find((push) => push.startsWith('30. 21:15'))).toMatch(/21:15 08:30 微观经济学, .*, 18:30 程序设计基础$/);
  data.configs[own._id].enableReminder = false;
  expect(planned().every((push) => push.includes('21:15'))).toBe(true);
  // Its courses were entered for more weeks than the term has.
  own.maxWeek = 8;
  expect(planned().join()).not.toContain('程序设计基础');
});
