import { useLanguage } from '@/ui/providers/language';
import { getFeed, published } from '@/utils/community/feed';
import { useComeBack } from '@/utils/shell/use-come-back';
import { useLoad } from '@/utils/shell/use-load';

/** What is on the plaza, with what the student has just published. */
export function useFeed() {
  const { currentLanguage } = useLanguage();
  const feed = useLoad(getFeed, [currentLanguage]);
  useComeBack(feed.renew, published.useValue(({ count }) => count));
  return feed;
}
