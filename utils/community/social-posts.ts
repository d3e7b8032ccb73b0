import type { CommunityComment, CommunityPost } from '@/api/community';
import type { UserProfile } from '@/api/user';
import { beginning } from '@/utils/shell/beginning';

/** What a post is for. No post carries it: it follows from the post and its place in the list that is shown. */
export type SocialKind = 'buddy' | 'need' | 'market' | 'topic';

export const SOCIAL_KINDS = ['buddy', 'need', 'market', 'topic'] as const satisfies SocialKind[];

export const socialKindMeta = {
  buddy: { accent: '#FF7B3B', lightAccent: 'rgba(255,123,59,0.18)' },
  need: { accent: '#3B82F6', lightAccent: 'rgba(59,130,246,0.18)' },
  market: { accent: '#FACC15', lightAccent: 'rgba(250,204,21,0.18)' },
  topic: { accent: '#8B5CF6', lightAccent: 'rgba(139,92,246,0.18)' },
} satisfies Record<SocialKind, { accent: string; lightAccent: string }>;

/** `position` is the post's place in the list as it is shown, from 0. */
export function getPostSocialKind({ mode, images }: Pick<CommunityPost, 'mode' | 'images'>, position = 0): SocialKind {
  if (mode === 'question') return 'need';
  if (mode === 'event') return 'topic';
  if (images?.length) return 'market';
  return position % 5 ? 'buddy' : 'topic';
}

export const filterPostsBySocialKind = (posts: CommunityPost[], kind: SocialKind) =>
  posts.filter((post, position) => getPostSocialKind(post, position) === kind);

export function normalizeSocialKind(value: string | string[] | undefined): SocialKind {
  const given = Array.isArray(value) ? value[0] : value;
  return SOCIAL_KINDS.find((kind) => kind === given) ?? 'buddy';
}

const DETAIL_ROUTES = {
  buddy: '/social-buddy-detail',
  need: '/social-need-detail',
  market: '/social-market-detail',
  topic: '/social-topic-detail',
} as const satisfies Record<SocialKind, string>;

export const getSocialDetailRoute = (kind: SocialKind) => DETAIL_ROUTES[kind];

type PostTexts = Pick<CommunityPost, 'topic' | 'body' | 'content' | 'author'>;

const titleText = ({ topic, body, content, author }: PostTexts, fallback: string) =>
  (topic || body || content || author || fallback).replace(/^#/, '').trim();

const excerptText = ({ body, content, author }: PostTexts, fallback: string) =>
  (body || content || author || fallback).trim();

export const getSocialPostTitle = (post: PostTexts, fallback: string) =>
  beginning(titleText(post, fallback), 40) || fallback;

export const getSocialPostExcerpt = (post: PostTexts, fallback: string) =>
  beginning(excerptText(post, fallback), 120) || fallback;

/** The beginning as a card shows it: a longer text is seen to go on, and the points of a list don't take a line each. */
const onCard = (start: string, whole: string) =>
  (whole.length > start.length ? `${start.trimEnd()}…` : start).replace(/\s*\n\s*/g, ' ');

export const getCardTitle = (post: PostTexts, fallback: string) =>
  onCard(getSocialPostTitle(post, fallback), titleText(post, fallback));

/** What a card says below its title; nothing when that would be the title or the author's name once more. */
export function getCardExcerpt(post: PostTexts, title: string): string | undefined {
  const excerpt = getSocialPostExcerpt(post, title);
  const isKnown = excerpt === post.author || title.startsWith(onCard(excerpt, excerpt));
  return isKnown ? undefined : onCard(excerpt, excerptText(post, title));
}

/** As short public names are written. */
export const inOneWord = (name: string): string => name.replace(/\s+/g, '');

/** Where somebody belongs: their school, or else the name that they go by. */
export function getSocialPostMeta({ school_name, handle }: Pick<CommunityPost | CommunityComment, 'school_name' | 'handle'>) {
  const school = inOneWord(school_name ?? '');
  return school ? `@${school}` : handle;
}

/** What a post, a reply or an address tells about somebody; any of it may be empty. */
export interface SocialAuthor {
  id?: string | number;
  name?: string;
  handle?: string;
}

type Pair<Value = string> = [Value | undefined, Value | undefined];

/**
 * Nicknames are free. Where both sides have an id the ids alone decide, a number as it stands in an address; else any other
 * name that agrees.
 */
const isSamePerson = ([id, otherId]: Pair<string | number>, names: Pair[]) =>
  id && otherId ? String(id) === String(otherId) : names.some(([name, otherName]) => !!name && name === otherName);

/** Whether the signed-in student is this author. */
export const isUserSocialAuthor = ({ id, name, handle }: SocialAuthor, user: UserProfile | null | undefined) =>
  !!user &&
  isSamePerson([user.id, id], [
    [user.nickname, name],
    [user.email, handle?.replace(/^@/, '')],
  ]);

export const isPostOwnedByUser = (
  { author_id, author, handle }: Pick<CommunityPost, 'author_id' | 'author' | 'handle'>,
  user: UserProfile | null | undefined,
) => isUserSocialAuthor({ id: author_id, name: author, handle }, user);

export const isPostBySocialAuthor = (
  post: Pick<CommunityPost, 'author_id' | 'author' | 'handle'>,
  { id, name, handle }: SocialAuthor,
) =>
  isSamePerson([post.author_id, id], [
    [post.handle, handle],
    [post.author, name],
  ]);
