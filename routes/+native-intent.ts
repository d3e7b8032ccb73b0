import { isFormOpen } from '@/utils/shell/leave-question';
import { closesPages, routeOfSystemLink } from '@/utils/shell/links';

/**
 * The router of a phone asks this about every link that the system hands over. It would close a form without a word, so that
 * the app follows such a link alone, and asks before. One that names no page only brings the app to the front.
 */
export const redirectSystemPath = ({ path }: { path: string; initial: boolean }) =>
  isFormOpen() && closesPages(path) ? null : routeOfSystemLink(path);
