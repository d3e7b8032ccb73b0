import type { Texts } from '../texts';

export const webView = {
  opensOutside: '此頁面將在新分頁中開啟',
  openOutside: '開啟頁面',
} satisfies Texts['webView'];
