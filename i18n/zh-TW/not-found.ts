import type { Texts } from '../texts';

export const notFound = {
  title: '找不到頁面',
  cuteTitle: '哎呀，你迷路了～',
  hint: '可以返回上一頁，或回到首頁',
  goBack: '返回上一頁',
  home: '回到首頁',
} satisfies Texts['notFound'];
