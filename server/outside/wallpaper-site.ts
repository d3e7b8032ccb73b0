import { Hono } from 'hono';
import { themePictures } from '../api/themes';
import type { Env } from '../reply';

/** Titles as its editors type them, and the picture below each. Several articles show the same one. */
const ARTICLES: [id: number, title: string, picture: string][] = [
  [48213, '晨雾里的山&nbsp;&nbsp;手机壁纸', 'mist'],
  [48207, '&quot;纸船&quot;插画\n  高清壁纸', 'boats'],
  [48199, '城市夜景 &amp; 星空', 'city'],
  [48190, '夜行列车的车窗', 'train'],
  [48184, '绿叶 清新护眼壁纸', 'leaves'],
  [48177, '海浪 简约线条', 'waves'],
  // Stands on the page a second time, as what is popular.
  [48190, '热门：夜行列车', 'train'],
  [48169, '月亮与沙丘', 'dunes'],
  [48158, '樱花 粉色少女心', 'blossom'],
  [48151, '雨天的窗', 'rain'],
  [48146, '向日葵田', 'field'],
  [48139, '雪山 &lt;冬&gt;', 'snow'],

  // Moved on from the first page while it was read.
  [48139, '雪山 &lt;冬&gt;', 'snow'],
  [48122, '远山淡影', 'mist'],
  [48118, '夏日海边的小船', 'boats'],
  [48105, '深夜的城市', 'city'],
  [48097, '回家的火车', 'train'],
  [48093, '热带植物', 'leaves'],
  [48088, '蓝色波浪', 'waves'],
  [48076, '沙漠之夜', 'dunes'],
  [48064, '春日花枝', 'blossom'],
  [48059, '听雨', 'rain'],
  [48047, '金色田野', 'field'],
  [48031, '初雪', 'snow'],
];

const PAGE = 12;

/** Its page was emptied, but the list still leads there. */
const WITHOUT_PICTURE = 48031;

const page = (title: string, body: string) =>
  `<!DOCTYPE html>\n<html lang="zh-CN"><head><meta charset="utf-8"><title>${title}</title></head>\n<body>${body}</body></html>`;

/** A site of phone wallpapers, built as such sites are. It knows nothing of our app. */
export const wallpaperSite = () =>
  new Hono<Env>()
    .get('/tags/shouji/:page{\\d+}/', (c) => {
      const number = Number(c.req.param('page'));
      const shown = ARTICLES.slice((number - 1) * PAGE, number * PAGE);
      const items = shown.map(
        ([id, title, picture]) => `<li class="item">
  <a class="item-img" href="/p/${id}.html" title="${title}">
    <span class="tag">手机壁纸</span>
    <img src="/pictures/${picture}-small.webp" alt="${title}">
  </a>
</li>`,
      );
      return c.html(page('手机壁纸_壁纸汇', `<ul class="list">\n${items.join('\n')}\n</ul>`));
    })
    .get('/p/:article{\\d+\\.html}', (c) => {
      const article = ARTICLES.find(([id]) => `${id}.html` === c.req.param('article'));
      if (!article) return c.notFound();
      const [id, title, picture] = article;
      const image = `<img class="img-lightbox img-zoom-in" src="/pictures/${picture}.webp" alt="">`;
      return c.html(page(`${title}_壁纸下载_壁纸汇`, id === WITHOUT_PICTURE ? '<p>图片已删除</p>' : image));
    })
    .route('/pictures', themePictures());
