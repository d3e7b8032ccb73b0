import { Hono } from 'hono';
import { page } from '../pages/page';
import type { Env } from '../reply';

const SITES: Record<string, string> = {
  douyin: 'Douyin',
  xiaohongshu: 'Xiaohongshu',
  weibo: 'Weibo',
  website: 'morvik.example',
};

/** Where the about page leads: other sites, which search for the app by its name, and its own. */
export const sites = () =>
  new Hono<Env>().get('/:site/*', (c) => {
    const name = SITES[c.req.param('site')];
    if (!name) return c.notFound();
    const { pathname, searchParams } = new URL(c.req.url);
    const searched = [...searchParams.values()][0] ?? decodeURIComponent(/\/search\/([^/]+)$/.exec(pathname)?.[1] ?? '');
    return c.html(page(name, searched ? `Search results for “${searched}”` : 'The app’s own home page', []));
  });
