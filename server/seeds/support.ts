import { addSubmission } from '../api/explore-submissions';
import { addTicket } from '../api/feedback';
import type { Seeding } from './index';

export function seedSupport({ data, today, people: { lin, claire } }: Seeding) {
  /** Student and support by turns, ending so many hours ago. */
  const talk = (hoursAgo: number, words: string[]) =>
    words.map((content, place) => ({
      sender_type: place % 2 ? 'user' : 'support',
      content,
      create_time: new Date(today.getTime() - (hoursAgo + words.length - 1 - place) * 3_600_000).toISOString(),
    }));
  const pictures = (names: string[]) =>
    names.map((name) => ({ url: `/pictures/${name}.webp`, name: `${name}.webp`, mimeType: 'image/webp', size: 12_000 }));

  // The newest are added last.
  addTicket(data, lin, {
    content: '把课程颜色改成浅黄色以后，课表上的字看不太清楚。',
    status: 'closed',
    replies: talk(300, ['谢谢反馈！浅色课程现在会自动换成深色的字。', '看到了，清楚多了。', '太好了，有别的问题随时告诉我们。']),
  });
  addTicket(data, lin, {
    content: '导入课表后，单双周的课每周都显示。',
    status: 'replied',
    attachments: pictures(SCREENS),
    replies: talk(20, [
      '谢谢截图，是我们漏读了备注里的单双周。还有别的课也这样吗？',
      '程序设计基础也是，单周上机。',
      '收到，正在修改云溪大学的导入规则，预计明天好。',
      '好的。明天要重新登录教务系统吗？',
      '要的，重新导入一次就行，原来改过的颜色会保留。',
      '明白了！',
    ]),
  });
  addTicket(data, lin, { content: '小组件在夜间模式下看不清文字，希望能跟随系统的深色主题。我用的是今日和明日那一种。' });
  addTicket(data, lin, {
    content: [
      '[系统适配]',
      '学校：澄江理工大学',
      '教务系统网址：https://jw.chengjiang.example',
      '学号/账号：2026140233',
      '密码：not-kept-anyway',
      '备注：只有连上校园网才能打开。',
    ].join('\n'),
    status: 'replied',
    replies: talk(50, ['已经能登录了，正在适配课表页面。']),
  });
  addTicket(data, claire, {
    content:
      'Les cours des semaines impaires s’affichent chaque semaine, par exemple « Droit constitutionnel comparé et institutions internationales ».',
    language: 'fr',
    status: 'replied',
    replies: talk(6, [
      'Merci pour votre message. Pourriez-vous nous indiquer la semaine du semestre qui s’affiche en haut de l’emploi du temps ?',
      'La septième, alors que nous sommes dans la huitième.',
      'Alors il suffit de corriger le premier jour du semestre dans les paramètres de l’emploi du temps.',
    ]),
  });

  addSubmission(data, lin, {
    type: 'feature',
    title_i18n: { en_US: 'Campus bus times' },
    code_or_link: 'https://bus.example/yunxi',
    status: 'pending',
  });
  addSubmission(data, lin, {
    type: 'feature',
    title_i18n: { 'zh-CN': '抢座助手' },
    description_i18n: { 'zh-CN': '自动预约图书馆的座位。' },
    code_or_link: "setInterval(() => document.querySelector('.seat.free')?.click(), 500);",
    status: 'rejected',
    admin_note: '图书馆的规定不允许自动预约。如果改成提醒有空位，欢迎再提交。',
  });
  addSubmission(data, lin, {
    type: 'feature',
    title_i18n: { 'zh-CN': '绩点计算器', 'en-US': 'GPA Calculator' },
    description_i18n: { 'zh-CN': '输入成绩和学分，按学校的规则算出绩点。' },
    code_or_link: 'https://tools.example/gpa',
    status: 'approved',
  });
  addSubmission(data, lin, { type: 'demand', content: WISH });
}

/** One sign longer than the list shows. */
const WISH = '希望可以把考试时间也放进课表里，考试前一周自动提醒我，还能看到考场和座位号就好了。';

/** What Lin has photographed of the app; more than a ticket shows. */
const SCREENS = ['week', 'home', 'edit', 'times', 'options', 'messages', 'settings', 'widgets'].map((name) => `app${name}`);
