import type { PostMode } from '@/api/community';
import type { UserProfile } from '@/api/user';
import type { Picture } from '@/utils/files/use-pictures';
import { beginning } from '@/utils/shell/beginning';
import { inOneWord, type SocialKind } from './social-posts';

export const MAX_TEXT = 500;
export const MAX_PICTURES = 9;
const MAX_TOPICS = 5;

/** What the composer offers to post, and the topic that it begins with. */
const PRESETS: Record<SocialKind, { mode: PostMode; topic: string }> = {
  buddy: { mode: 'post', topic: 'Campus' },
  need: { mode: 'question', topic: 'Need' },
  market: { mode: 'post', topic: 'Market' },
  topic: { mode: 'event', topic: 'Meetup' },
};

export const getPreset = (kind: SocialKind) => PRESETS[kind];

/** One more topic, if it is new and there is room. */
const addTopic = (topics: string[], topic: string) =>
  !topic || topics.includes(topic) ? topics : [...topics, topic].slice(0, MAX_TOPICS);

export const toggleTopic = (topics: string[], topic: string) =>
  topics.includes(topic) ? topics.filter((one) => one !== topic) : addTopic(topics, topic);

export const addTypedTopic = (topics: string[], typed: string) => addTopic(topics, typed.replace(/^#/, '').trim());

export const canAddTopic = (topics: string[], typed: string) => topics.length < MAX_TOPICS && !!typed.trim();

/** Whether a post has something to say, and all of it is ready. */
export function canPublish(text: string, pictures: Picture[]): boolean {
  const { length } = text.trim();
  return length <= MAX_TEXT && (length > 0 || pictures.length > 0) && pictures.every(({ url }) => url);
}

/** The short name below the author: the school in one word, or else what is known. */
export function getComposerHandle({ school_name, nickname, email }: UserProfile = {}): string {
  const name = inOneWord(String(school_name || nickname || email || '')).replace(/^@/, '');
  return `@${beginning(name, 24) || 'user'}`;
}
