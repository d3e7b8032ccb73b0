import { Hono } from 'hono';
import { ok, type Env } from '../reply';

/** Nothing to bypass here, and an empty list of links leaves the app its built-in ones. */
export const appConfig = () =>
  new Hono<Env>()
    .get('/public', (c) => ok(c, { audit_mode: false, webview_proxy_bypass_rules: [] }))
    .get('/about', (c) =>
      ok(c, {
        description_i18n: {
          'zh-CN': 'Morvik 把课程、教室和时间放在一张清楚的课表里，打开就知道下一节课在哪里。',
          'en-US': 'Morvik keeps your classes, rooms and times on one clear page, so that you always know where to be next.',
          'zh-TW': 'Morvik 把課程、教室和時間放在一張清楚的課表裡，打開就知道下一堂課在哪裡。',
          fr: 'Morvik réunit vos cours, vos salles et vos horaires sur une seule page claire : vous savez toujours où aller.',
          es: 'Morvik reúne tus clases, aulas y horarios en una sola página clara: siempre sabes adónde ir.',
          ja: 'Morvik は授業・教室・時間を見やすい時間割にまとめます。開けば、次の教室がすぐにわかります。',
          ko: 'Morvik은 수업, 강의실, 시간을 보기 쉬운 시간표 하나에 담습니다. 열면 다음 수업이 어디인지 바로 알 수 있어요.',
        },
        social_links: [],
      }),
    );
