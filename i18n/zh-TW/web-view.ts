import type { Texts } from '../texts';

export const webView = {
  forward: '前進',
  reload: '重新整理',
  zoomOut: '縮小',
  zoomIn: '放大',
  openApp: '要讓這個頁面開啟其他 App 嗎？',
  opensOutside: '這個頁面會在新分頁中開啟',
  openOutside: '開啟頁面',
} satisfies Texts['webView'];
