import { setTimeout as wait } from 'node:timers/promises';
import { Hono } from 'hono';
import { getCookie, setCookie } from 'hono/cookie';
import { html, raw } from 'hono/html';
import type { HtmlEscapedString } from 'hono/utils/html';
import { USUAL_DAY } from '../../api/time-nodes';
import type { World } from '../../app';
import { GRADE_COLUMNS } from '../../reading/grades';
import type { Meeting } from '../../reading/timetable';
import type { Env } from '../../reply';
import { termAround } from '../../term';
import { gradesAround, type GradeTermTable } from './grades';
import { LESSONS, RANKINGS, STUDIES, WITHOUT_TIME } from './lessons';

type Markup = HtmlEscapedString | Promise<HtmlEscapedString>;

const ACCOUNT = { account: '2025001', password: 'practice' };

const DAYS = ['星期一', '星期二', '星期三', '星期四', '星期五', '星期六', '星期日'];

/**
 * A small administration system like those of many schools: a page in a frame, whose timetable stands in one more
 * frame. Each of its three kinds draws the timetable so that it must be read in another way.
 */
export function practiceSchool({ now, pace }: World) {
  const site = new Hono<Env>();

  site.get('/:kind/login', (c) => c.html(loginPage()));
  site.post('/:kind/login', async (c) => {
    const given = await c.req.parseBody();
    if (given.account !== ACCOUNT.account || given.password !== ACCOUNT.password) {
      return c.html(loginPage('账号或密码错误 · Wrong account or password'));
    }
    setCookie(c, 'practice_school', 'in', { path: '/practice-school', httpOnly: true, sameSite: 'Lax' });
    return c.redirect('home');
  });
  site.get('/:kind/logout', (c) => {
    setCookie(c, 'practice_school', '', { path: '/practice-school', maxAge: 0 });
    return c.redirect('login');
  });

  site.use('/:kind/*', async (c, next) => {
    if (getCookie(c, 'practice_school') !== 'in') return c.redirect(`/practice-school/${c.req.param('kind')}/login`);
    await next();
  });
  site.get('/:kind/home', (c) => c.html(homePage()));
  site.get('/:kind/welcome', (c) => c.html(page('欢迎', html`<p>请在上方选择功能。<br />Choose a page above.</p>`)));
  site.get('/:kind/grades', (c) => {
    const draw = { script: drawnGrades, html: gradeTables }[c.req.param('kind')] ?? gradeLines;
    return c.html(page('成绩查询', draw(gradesAround(now()))));
  });
  site.get('/:kind/timetable', (c) => {
    const shown = c.req.query('shown') ?? 'now';
    return c.html(
      page('学生课表', html`<iframe title="课表" name="timetableFrame" src="timetable-table?shown=${shown}"></iframe>`),
    );
  });
  site.get('/:kind/timetable-table', async (c) => {
    const shown = c.req.query('shown');
    if (shown === 'slow') await wait(pace * 20);
    if (shown === 'all' && c.req.param('kind') === 'script') return c.html(page('', allTerms(now())));
    const draw = { script: drawnTimetable, html: gridTimetable }[c.req.param('kind')] ?? listTimetable;
    return c.html(page('', draw(shown === 'empty' ? [] : LESSONS, now())));
  });

  // A second system of the university, behind the same sign-on.
  const records = new Hono<Env>()
    .get('/funauthapp/api/changeAppRole/jbxxapp/:role', (c) => c.html(page('学生服务', html`<p>已切换角色</p>`)))
    .post('/jbxxapp/modules/infoStudent/getStuAcademicRankings.do', (c) => c.json(RANKINGS))
    .all('/jbxxapp/modules/infoStudent/getStuAcademicRankings.do', (c) => c.body(null, 405))
    .get('/jbxxapp/modules/infoStudent/getStuStudies.do', (c) => c.json(STUDIES));
  site.route('/xsfw/sys', records);

  return site;
}

const page = (title: string, content: Markup, script: Markup | '' = '') => html`<!doctype html>
  <html lang="zh-CN">
    <head>
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${title || '课表'} · 练习教务系统</title>
      <style>
        * { box-sizing: border-box; }
        body { margin: 0; padding: 12px; background: #fff; color: #1f2d3d; font: 15px/1.5 system-ui, sans-serif; }
        h1 { margin: 0 0 12px; font-size: 18px; }
        header { display: grid; grid-template-columns: repeat(auto-fit, minmax(160px, 1fr)); gap: 8px; margin-bottom: 12px; }
        button { min-height: 44px; padding: 0 14px; border: 1px solid #9db4cc; border-radius: 6px; background: #eef4fa;
          color: #1d4f82; font: inherit; }
        label { display: block; margin-bottom: 12px; }
        input { display: block; width: 100%; min-height: 44px; padding: 0 10px; border: 1px solid #8a97a5; border-radius: 6px;
          font: inherit; }
        iframe { display: block; width: 100%; height: 72vh; border: 1px solid #c5d0db; }
        iframe[name='timetableFrame'] { height: 85vh; border: 0; }
        table { width: 100%; border-collapse: collapse; font-size: 13px; }
        caption { padding: 12px 0 4px; font-weight: 600; text-align: left; }
        th, td { padding: 6px; border: 1px solid #c5d0db; vertical-align: top; }
        th { background: #eef4fa; }
        .lesson-grid { min-width: 760px; table-layout: fixed; }
        [role='alert'] { color: #b3261e; }
      </style>
    </head>
    <body>
      ${title ? html`<h1>${title}</h1>` : ''} ${content} ${script}
    </body>
  </html>`;

const loginPage = (problem = '') =>
  page(
    '练习教务系统 · Practice school',
    html`<p>账号 Account: <b>${ACCOUNT.account}</b><br />密码 Password: <b>${ACCOUNT.password}</b></p>
      ${problem ? html`<p role="alert">${problem}</p>` : ''}
      <form method="post" action="login">
        <label>账号 Account <input name="account" autocomplete="off" /></label>
        <label>密码 Password <input name="password" type="password" autocomplete="off" /></label>
        <button>登录 Sign in</button>
      </form>`,
  );

const MENU = [
  ['timetable', '我的课表 Timetable'],
  ['timetable?shown=all', '全部学期 All terms'],
  ['timetable?shown=slow', '课表（慢） Slow timetable'],
  ['timetable?shown=empty', '下学期课表 Next term'],
  ['grades', '成绩 Grades'],
];

const homePage = () =>
  page(
    '练习教务系统 · Practice school',
    html`<header>${MENU.map(([address, name]) => html`<button data-page="${address}">${name}</button>`)}</header>
      <iframe title="内容" name="rightFrame" src="welcome"></iframe>
      <p><a href="logout">退出 Sign out</a></p>`,
    html`<script>
      for (const button of document.querySelectorAll('[data-page]')) {
        button.addEventListener('click', () => (document.querySelector('iframe').src = button.dataset.page));
      }
    </script>`,
  );

const weeksOf = ({ startWeek, endWeek, type }: Meeting) => `${startWeek}-${endWeek}周${['', '(单)', '(双)'][type]}`;

const termLine = (today: Date) => {
  const { semester, startDate, maxWeek } = termAround(today);
  return html`<p>${semester}　开学日期 ${startDate}　共 ${maxWeek} 周</p>`;
};

/** A cell a class, as tall as the class is long. */
function gridTimetable(lessons: Meeting[], today: Date) {
  const cell = (day: number, node: number) => {
    const starting = lessons.filter((one) => one.day === day && one.startNode === node);
    const covered = lessons.some((one) => one.day === day && one.startNode < node && one.startNode + one.step > node);
    if (covered) return '';
    return html`<td rowspan="${Math.max(1, ...starting.map(({ step }) => step))}">
      ${starting.map(
        (one) =>
          html`<div class="grid-lesson">${one.courseName}<br />${one.teacher}<br />${weeksOf(one)}<br />${one.room}</div>`,
      )}
    </td>`;
  };
  return html`${termLine(today)}
    <table class="lesson-grid">
      <tr>
        <th>节次</th>
        ${DAYS.map((name) => html`<th>${name}</th>`)}
      </tr>
      ${USUAL_DAY.map(
        ({ node, startTime, endTime }) =>
          html`<tr>
            <th>第${node}节<br />${startTime}-${endTime}</th>
            ${DAYS.map((_, place) => cell(place + 1, node))}
          </tr>`,
      )}
    </table>
    ${lessons.length ? html`<p class="without-time">未安排时间：${WITHOUT_TIME}</p>` : ''}`;
}

/** A line a class. */
const listTimetable = (lessons: Meeting[], today: Date) =>
  html`${termLine(today)}
    <table>
      <tr>
        <th>课程名称</th>
        <th>任课教师</th>
        <th>上课时间</th>
        <th>上课地点</th>
      </tr>
      ${lessons.map(
        (one) =>
          html`<tr>
            <td>${one.courseName}</td>
            <td>${one.teacher}</td>
            <td>${DAYS[one.day - 1]} 第${one.startNode}-${one.startNode + one.step - 1}节 ${weeksOf(one)}</td>
            <td>${one.room}</td>
          </tr>`,
      )}
      ${lessons.length
        ? html`<tr>
            <td>${WITHOUT_TIME}</td>
            <td></td>
            <td>待定</td>
            <td></td>
          </tr>`
        : ''}
    </table>`;

function timetableOf(lessons: Meeting[], today: Date) {
  const { semester, startDate, maxWeek } = termAround(today);
  return { lessons, term: { semester, startDate, maxWeek, timeNodes: USUAL_DAY } };
}

/** Without the student nobody knows which of these to read. */
function allTerms(today: Date) {
  const halfAYearAgo = new Date(today.getFullYear(), today.getMonth() - 6, 1);
  const terms = [timetableOf(LESSONS, today), timetableOf(LESSONS.slice(0, 4), halfAYearAgo)];
  return html`<ul>
      ${terms.map(({ term, lessons }) => html`<li>${term.semester}：${lessons.length} 节课</li>`)}
    </ul>
    <script>
      window.practiceTerms = ${raw(JSON.stringify(terms))};
    </script>`;
}

/** Drawn by a script: only a script in the page can read it back. */
function drawnTimetable(lessons: Meeting[], today: Date) {
  const timetable = timetableOf(lessons, today);
  return html`<p>${timetable.term.semester}</p>
    <div id="timetable"></div>
    <script>
      const practiceTimetable = ${raw(JSON.stringify(timetable))};
      const days = ${raw(JSON.stringify(DAYS))};
      window.practiceTimetable = practiceTimetable;
      for (const { courseName, day, startNode, room } of practiceTimetable.lessons) {
        const line = document.createElement('p');
        line.textContent = [days[day - 1], startNode, courseName, room].join(' · ');
        document.querySelector('#timetable').append(line);
      }
    </script>`;
}

/** A table a term, with the place in class and major below it. */
const gradeTables = (terms: GradeTermTable[]) =>
  html`${terms.map(
    (term) =>
      html`<table class="grade-list" data-term="${term.id}">
          <caption>
            ${term.name}
          </caption>
          <tr>
            ${Object.values(GRADE_COLUMNS).map((title) => html`<th>${title}</th>`)}
          </tr>
          ${term.rows.map(
            (row) =>
              html`<tr>
                ${Object.keys(GRADE_COLUMNS).map((key) => html`<td>${row[key as keyof typeof row]}</td>`)}
              </tr>`,
          )}
        </table>
        <p class="grade-rank">
          班级排名 <b data-scope="class">${term.classRank}</b>　专业排名 <b data-scope="major">${term.majorRank}</b>
        </p>`,
  )}`;

/** Drawn by a script, which knows more than it shows. */
const drawnGrades = (terms: GradeTermTable[]) =>
  html`<div id="grades"></div>
    <script>
      window.practiceGrades = ${raw(JSON.stringify(terms))};
      for (const { name, rows } of window.practiceGrades) {
        const line = document.createElement('p');
        line.textContent = [name, ...rows.map((row) => row.name + ' ' + row.score)].join(' · ');
        document.querySelector('#grades').append(line);
      }
    </script>`;

/** Plain lines, for which there is no rule. */
const gradeLines = (terms: GradeTermTable[]) =>
  html`${terms.map(({ name, rows }) => html`<p>${name}：${rows.map((row) => `${row.name} ${row.score}`).join('，')}</p>`)}`;
