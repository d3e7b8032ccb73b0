import { Hono, type Context } from 'hono';
import { html } from 'hono/html';
import type { Env } from '../reply';

interface Guide {
  title: string;
  steps: string[];
}

const WIDGETS: Record<'zh' | 'en', Guide> = {
  zh: {
    title: '把课表放到桌面',
    steps: [
      '在桌面空白处长按，选择“小组件”或“插件”。',
      '找到 Morvik，选一个尺寸：今日、今日与明日，或整周。',
      '拖到喜欢的位置。课表会自己跟着更新。',
      '找不到？先打开一次应用，再回到桌面试试。',
    ],
  },
  en: {
    title: 'Your classes on the home screen',
    steps: [
      'Hold a free spot of the home screen and choose “Widgets”.',
      'Find Morvik and pick a size: today, today and tomorrow, or the whole week.',
      'Drag it where you like it. It follows your timetable by itself.',
      'Not in the list? Open the app once, then look again.',
    ],
  },
};

const DOCUMENTS: Record<'zh' | 'en', Guide> = {
  zh: {
    title: '上传其他应用中的文件',
    steps: [
      '在聊天或网盘应用里打开文件，点右上角的“更多”。',
      '选择“用其他应用打开”，再选 Morvik。',
      '填写标题、介绍和分类，提交审核。',
    ],
  },
  en: {
    title: 'Upload a file from another app',
    steps: [
      'Open the file in your chat or cloud app and tap “More”.',
      'Choose “Open with another app”, then Morvik.',
      'Add a title, a description and a category, and submit it.',
    ],
  },
};

const WATCH: Guide = {
  title: 'Your classes on Apple Watch',
  steps: [
    'Install Morvik on an iPhone and sign in there.',
    'Open the Watch app and install Morvik on the watch.',
    'Keep Morvik open on the watch while the timetable is sent.',
  ],
};

const isChinese = (c: Context) => (c.req.query('lang') ?? c.req.header('Accept-Language'))?.startsWith('zh');

/** The help pages that the app links to; they stand on a site of their own. */
export const guides = () =>
  new Hono<Env>()
    .get('/widgets', (c) => c.html(guide(WIDGETS[isChinese(c) ? 'zh' : 'en'])))
    .get('/documents', (c) => c.html(guide(DOCUMENTS[isChinese(c) ? 'zh' : 'en'])))
    .get('/watch', (c) => c.html(guide(WATCH)));

const guide = ({ title, steps }: Guide) => html`<!doctype html>
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width, initial-scale=1" />
  <title>${title}</title>
  <style>
    :root { color-scheme: light dark; }
    body { margin: 0 auto; max-width: 560px; padding: 24px 20px; font: 17px/1.6 system-ui, sans-serif; }
    h1 { font-size: 24px; line-height: 1.3; }
    li { margin-bottom: 12px; }
  </style>
  <h1>${title}</h1>
  <ol>
    ${steps.map((step) => html`<li>${step}</li>`)}
  </ol>`;
