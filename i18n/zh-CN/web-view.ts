import type { Texts } from '../texts';

export const webView = {
  forward: '前进',
  reload: '刷新',
  zoomOut: '缩小',
  zoomIn: '放大',
  openApp: '允许此页面打开其他应用吗？',
  opensOutside: '此页面将在新标签页中打开',
  openOutside: '打开页面',
} satisfies Texts['webView'];
