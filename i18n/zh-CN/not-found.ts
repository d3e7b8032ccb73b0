import type { Texts } from '../texts';

export const notFound = {
  title: '页面不存在',
  cuteTitle: '哎呀，你走丢了～',
  hint: '可以返回上一页，或者回到首页',
  goBack: '返回上一页',
  home: '回到首页',
} satisfies Texts['notFound'];
