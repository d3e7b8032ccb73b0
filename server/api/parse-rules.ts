import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Hono } from 'hono';
import { ok, Refusal, type Env } from '../reply';
import { say } from '../texts';
import { GRADE_RULES, PRACTICE } from './schools';

/** Rules that run in the school's page are plain scripts, delivered as their text. */
const scriptOf = (file: string) =>
  `return ${readFileSync(join(__dirname, '..', 'outside', 'practice-school', file), 'utf8').trim().replace(/;$/, '')}`;

const HINT = {
  hint: '登录后请先打开“我的课表”，再点击“导入课表”。',
  hint_i18n: say(
    '登录后请先打开“我的课表”，再点击“导入课表”。',
    '登入後請先開啟「我的課表」，再點選「匯入課表」。',
    'Sign in, open “Timetable”, then tap “Import Schedule”.',
    'ログインして時間割のページを開き、「時間割をインポート」をタップしてください。',
    '로그인한 뒤 시간표 페이지를 열고 “시간표 가져오기”를 누르세요.',
    'Connectez-vous, ouvrez l’emploi du temps, puis touchez « Importer les cours ».',
    'Inicia sesión, abre el horario y toca «Importar horario».',
  ),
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

const GRADE_HINT = {
  hint: '登录后请先打开“成绩”，再点击“解析成绩”。',
  hint_i18n: say(
    '登录后请先打开“成绩”，再点击“解析成绩”。',
    '登入後請先開啟「成績」，再點選「解析成績」。',
    'Sign in, open “Grades”, then tap “Parse Grades”.',
    'ログインして成績のページを開き、「成績を解析」をタップしてください。',
    '로그인한 뒤 성적 페이지를 열고 “성적 분석”을 누르세요.',
    'Connectez-vous, ouvrez les notes, puis touchez « Extraire les notes ».',
    'Inicia sesión, abre las notas y toca «Extraer notas».',
  ),
};

const GRADE_SCRIPT_RULE = {
  _id: GRADE_RULES.script,
  name: PRACTICE.script.name,
  type: 'js_inject',
  code: 'practice-grade-script',
  code_body: scriptOf('grade-rule.js'),
  ...GRADE_HINT,
};

const GRADE_HTML_RULE = {
  _id: GRADE_RULES.html,
  name: PRACTICE.html.name,
  type: 'html',
  code: 'practice-grade-html',
  feature_codes: ['class="grade-list"', 'class="grade-rank"'],
};

/** What each school has, by what is read. */
const BY_SCHOOL: Record<string, Record<string, object>> = {
  schedule: { [PRACTICE.script._id]: SCRIPT_RULE, [PRACTICE.html._id]: { ...HTML_RULE, ...HINT } },
  grade: { [PRACTICE.script._id]: GRADE_SCRIPT_RULE, [PRACTICE.html._id]: { ...GRADE_HTML_RULE, ...GRADE_HINT } },
};

const purposeOf = (asked: string | undefined) => (asked === 'grade' ? 'grade' : 'schedule');

export const parseRules = () =>
  new Hono<Env>()
    .get('/by-school/:id', (c) => {
      const rule = BY_SCHOOL[purposeOf(c.req.query('purpose'))][c.req.param('id')];
      if (!rule) throw new Refusal(200, '该学校暂无解析规则');
      return ok(c, rule);
    })
    .get('/features', (c) => ok(c, purposeOf(c.req.query('purpose')) === 'grade' ? [GRADE_HTML_RULE] : [HTML_RULE]));
