import type { CommunityPost } from '@/api/community';
import { filterPostsBySocialKind, type SocialKind } from './social-posts';

export type PlazaOrder = 'recommend' | 'latest' | 'nearby';

/** A time that can't be read counts as long ago, so that it leaves the others in order. */
const timeOf = ({ create_time }: CommunityPost) => new Date(create_time ?? NaN).getTime() || 0;

/** The student's own school, another one, none. */
const nearness = ({ school_name: name }: CommunityPost, school: string) => (!name ? 0 : name.trim() === school ? 2 : 1);

/** What stands on the plaza: one kind or all of them, in an order of the student's choice. `school` is the student's own. */
export function getPlazaPosts(
  posts: CommunityPost[],
  kind: SocialKind | undefined,
  order: PlazaOrder,
  school = '',
): CommunityPost[] {
  const chosen = kind ? filterPostsBySocialKind(posts, kind) : posts;
  if (order === 'latest') return [...chosen].sort((a, b) => timeOf(b) - timeOf(a));
  if (order === 'nearby') return [...chosen].sort((a, b) => nearness(b, school) - nearness(a, school));
  return chosen;
}
