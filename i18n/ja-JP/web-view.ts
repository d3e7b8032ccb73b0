import type { Texts } from '../texts';

export const webView = {
  forward: '進む',
  reload: '再読み込み',
  zoomOut: '縮小',
  zoomIn: '拡大',
  openApp: 'このページから別のアプリを開きますか？',
  opensOutside: 'このページは新しいタブで開きます',
  openOutside: 'ページを開く',
} satisfies Texts['webView'];
