import type { Texts } from '../texts';

export const notFound = {
  title: '페이지를 찾을 수 없음',
  cuteTitle: '앗, 길을 잃으셨네요~',
  hint: '이전 페이지나 홈으로 돌아가세요',
  goBack: '이전 페이지',
  home: '홈으로',
} satisfies Texts['notFound'];
