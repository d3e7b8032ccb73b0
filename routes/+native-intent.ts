import { routeOfSystemLink } from '@/utils/shell/links';

/** The router of a phone asks this about every link that the system hands over. */
export const redirectSystemPath = ({ path }: { path: string; initial: boolean }) => routeOfSystemLink(path);
