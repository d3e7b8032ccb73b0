import type { Texts } from '../texts';

export const webView = {
  opensOutside: '此页面将在新标签页中打开',
  openOutside: '打开页面',
} satisfies Texts['webView'];
