import type { Texts } from '../texts';

export const notFound = {
  title: 'Title',
  cuteTitle: 'Cute title',
  hint: 'Hint',
  goBack: 'Go back',
  home: 'Home',
} satisfies Texts['notFound'];
