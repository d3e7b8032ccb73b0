import { requireOptionalNativeModule } from 'expo';
import { router, type Href } from 'expo-router';
import { closesPages, routeOfSystemLink } from '@/utils/shell/links';

/** A browser has no links for the app, unless something around it plays the phone. */
interface IncomingLinks {
  initial?: string;
  addListener(event: 'onLink', listener: (event: { url: string }) => void): { remove(): void };
}

export function watchLinks(onLink: (link: string) => void): () => void {
  const source = requireOptionalNativeModule<IncomingLinks>('IncomingLinks');
  if (!source) return () => {};
  const receive = (link: string) => {
    // On a phone the router does this by itself, and closes pages where a browser would open the tabs once more above them.
    const route = closesPages(link) ? null : routeOfSystemLink(link);
    if (route) router.navigate(route.replace(/^vuq:\/\/\/?/, '/') as Href);
    onLink(link);
  };
  if (source.initial) receive(source.initial);
  const watch = source.addListener('onLink', ({ url }) => receive(url));
  return () => watch.remove();
}
