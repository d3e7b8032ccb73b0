import type { Texts } from '../texts';

export const webView = {
  opensOutside: '이 페이지는 새 탭에서 열립니다',
  openOutside: '페이지 열기',
} satisfies Texts['webView'];
