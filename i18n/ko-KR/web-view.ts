import type { Texts } from '../texts';

export const webView = {
  forward: '앞으로',
  reload: '새로고침',
  zoomOut: '축소',
  zoomIn: '확대',
  openApp: '이 페이지에서 다른 앱을 열까요?',
  opensOutside: '이 페이지는 새 탭에서 열립니다',
  openOutside: '페이지 열기',
} satisfies Texts['webView'];
