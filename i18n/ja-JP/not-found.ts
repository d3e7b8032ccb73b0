import type { Texts } from '../texts';

export const notFound = {
  title: 'ページが見つかりません',
  cuteTitle: 'あれ、迷子になっちゃいました〜',
  hint: '前のページに戻るか、ホームに移動できます',
  goBack: '前のページに戻る',
  home: 'ホームへ',
} satisfies Texts['notFound'];
