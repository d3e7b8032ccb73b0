import type { Texts } from '../texts';

export const webView = {
  opensOutside: 'このページは新しいタブで開きます',
  openOutside: 'ページを開く',
} satisfies Texts['webView'];
