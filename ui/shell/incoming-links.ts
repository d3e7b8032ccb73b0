import { Linking } from 'react-native';

/** Tells of the link that started the app, and of every later one. */
export function watchLinks(onLink: (link: string) => void): () => void {
  let isWatching = true;
  Linking.getInitialURL().then(
    (link) => isWatching && link && onLink(link),
    (error) => console.warn('The link that started the app could not be read:', error),
  );
  const watch = Linking.addEventListener('url', ({ url }) => onLink(url));
  return () => {
    isWatching = false;
    watch.remove();
  };
}
