import { Hono } from 'hono';
import { html } from 'hono/html';
import type { Env } from '../reply';

interface Article {
  title: string;
  intro: string;
  parts: [question: string, answer: string][];
  other: { language: string; name: string };
}

const ARTICLES: Record<'zh' | 'en', Article> = {
  zh: {
    title: '常见问题与帮助',
    intro: '一分钟导入课表，之后每天打开就能看到。',
    parts: [
      ['怎么登录？', '输入邮箱，填写收到的六位验证码就行，不用密码。也可以用抖音或 QQ 登录，在设置的“账号安全”里可以绑定或解绑。'],
      [
        '怎么把课表导进来？',
        '在“课程表”页点顶部的导入图标，选“从教务系统导入”，登录学校的系统，打开课表页面后再点“导入课表”。保存之前可以检查开学日期、周数和上课时间。也可以从 Excel 文件、图片、其他课表应用或同学的分享码导入，或者自己添加课程。',
      ],
      [
        '单双周的课怎么显示？',
        '单周的课只在第 1、3、5……周出现，双周的课只在第 2、4、6……周出现。如果周数差了一周，请在课表设置里检查开学日期。',
      ],
      ['调课了怎么办？', '长按课程，拖到新的时间，再选择只改这一周还是每周都改。教室和老师可以在课程详情里修改。'],
      ['没有网络时，为什么还能看到课表？', '看过的课表会保存在手机里，所以没有网络也能打开。修改课程需要联网，联网后会自动更新。'],
      [
        '找不到我的学校，或者导入失败？',
        '先试试用图片或 Excel 导入。也可以在“帮助与反馈”的“学校适配”里告诉我们教务系统的网址，进展会显示在同一页。',
      ],
    ],
    other: { language: 'en', name: 'English' },
  },
  en: {
    title: 'FAQ & Help',
    intro: 'Import your timetable in a minute, and see it every day from then on.',
    parts: [
      [
        'How do I sign in?',
        'Type your e-mail address and the six digits that we send you. There is no password. Douyin and QQ work too; you can bind and unbind them under “Account Security” in the settings.',
      ],
      [
        'How does my timetable get in?',
        'Tap the import icon at the top of the Schedule tab and choose “From school system”. Your school’s own page opens inside the app: sign in there, open your timetable and tap “Import Schedule”. Before it is saved you can check the first day of term, the weeks and the class times. Excel files, pictures, other timetable apps and a classmate’s share code work too, or you add your courses yourself.',
      ],
      [
        'What about odd and even weeks?',
        'A class of the odd weeks appears in weeks 1, 3, 5 and so on, one of the even weeks in 2, 4, 6. If everything is a week off, check the first day of term in the timetable settings.',
      ],
      [
        'A class was moved. What now?',
        'Hold the class, drag it to its new time, and say whether that holds for this week or for all. Room and teacher can be changed in the details of the course.',
      ],
      [
        'Why do I see my timetable without a network?',
        'A timetable that you have opened once is kept on your phone. Changes need a connection; the newest state is loaded as soon as there is one.',
      ],
      [
        'My school isn’t there, or the import fails.',
        'Try a picture or an Excel file first. Then tell us the address of your school’s system under “School” in Help & Feedback. You can follow there what becomes of it.',
      ],
    ],
    other: { language: 'zh', name: '中文' },
  },
};

/** The article that the app's help page shows; it stands on our own web site. */
export const helpArticle = () =>
  new Hono<Env>().get('/vuq-help', (c) => {
    const asked = c.req.query('lang') ?? c.req.header('Accept-Language') ?? '';
    const language = asked.startsWith('zh') ? 'zh' : 'en';
    const { title, intro, parts, other } = ARTICLES[language];
    return c.html(html`<!doctype html>
      <html lang="${language}">
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <style>
          :root { color-scheme: light dark; --text: #111827; --quiet: #5b6475; --line: #e8eaee; --link: #0e63dd; --page: #fff; }
          @media (prefers-color-scheme: dark) {
            :root { --text: #fff; --quiet: #c2c2c7; --line: #3d3d40; --link: #79b0ff; --page: #1c1c1e; }
          }
          body { margin: 0 auto; max-width: 640px; padding: 24px 20px 48px; background: var(--page); color: var(--text);
            font: 16px/1.7 system-ui, sans-serif; overflow-wrap: anywhere; }
          header { display: flex; align-items: baseline; gap: 16px; }
          h1 { flex: 1; margin: 0; font-size: 24px; line-height: 1.3; }
          a { display: inline-block; padding: 10px 0; color: var(--link); text-decoration: none; }
          header + p { margin: 4px 0 20px; color: var(--quiet); }
          section { padding: 18px 0; border-top: 1px solid var(--line); }
          h2 { margin: 0 0 6px; font-size: 17px; line-height: 1.4; }
          section p { margin: 0; }
        </style>
        <header>
          <h1>${title}</h1>
          <a href="?lang=${other.language}" lang="${other.language}">${other.name}</a>
        </header>
        <p>${intro}</p>
        ${parts.map(
          ([question, answer]) =>
            html`<section>
              <h2>${question}</h2>
              <p>${answer}</p>
            </section>`,
        )}
      </html>`);
  });
