import type { Texts } from '../texts';

export const notFound = {
  title: 'Page Not Found',
  cuteTitle: 'Oops, the page is lost～',
  hint: 'You can go back to the previous page or return to the homepage',
  goBack: 'Go Back',
  home: 'Return to Home',
} satisfies Texts['notFound'];
