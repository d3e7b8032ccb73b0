import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Hono } from 'hono';
import { ok, Refusal, type Env } from './reply';
import { PRACTICE } from './schools';

/** Rules that run in the school's page are plain scripts, delivered as their text. */
const scriptOf = (file: string) =>
  `return ${readFileSync(join(__dirname, 'practice-school', file), 'utf8').trim().replace(/;$/, '')}`;

const HINT = {
  hint: '登录后请先打开“我的课表”，再点击提取。',
  hint_i18n: {
    'zh-CN': '登录后请先打开“我的课表”，再点击提取。',
    'en-US': 'Sign in, open “Timetable”, and then press extract.',
  },
};

const SCRIPT_RULE = {
  _id: 'a3c1f0de5b7a4c2e9d10f001',
  name: PRACTICE.script.name,
  type: 'js_inject',
  code: 'practice-script',
  code_body: scriptOf('rule.js'),
  ...HINT,
};

/** The server reads these pages itself; the codes tell the app by which marks to know them. */
export const HTML_RULE = {
  _id: 'a3c1f0de5b7a4c2e9d10f002',
  name: PRACTICE.html.name,
  type: 'html',
  code: 'practice-html',
  feature_codes: ['class="lesson-grid"', 'class="grid-lesson"'],
};

export const parseRules = () =>
  new Hono<Env>()
    .get('/by-school/:id', (c) => {
      const forGrades = c.req.query('purpose') === 'grade';
      if (!forGrades && c.req.param('id') === PRACTICE.script._id) return ok(c, SCRIPT_RULE);
      if (!forGrades && c.req.param('id') === PRACTICE.html._id) return ok(c, { ...HTML_RULE, ...HINT });
      throw new Refusal(200, '该学校暂无解析规则');
    })
    .get('/features', (c) => ok(c, c.req.query('purpose') === 'grade' ? [] : [HTML_RULE]));
