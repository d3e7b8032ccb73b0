import type { CommunityPost } from '@/api/community';
import { getPlazaPosts } from './plaza';

const post = (id: string, fields: Partial<CommunityPost> = {}): CommunityPost => ({ id, mode: 'post', stats: {}, ...fields });

const POSTS = [
  post('monday', { create_time: '2026-10-19T08:00Z', school_name: 'Nordhaven University' }),
  post('unreadable', { create_time: 'soon' }),
  post('wednesday', { create_time: Date.UTC(2026, 9, 21), mode: 'question' }),
  post('tuesday', { create_time: '2026-10-20T08:00Z', school_name: '云溪大学' }),
  post('timeless'),
];

test.each([
  [undefined, 'recommend', 'monday unreadable wednesday tuesday timeless'],
  [undefined, 'latest', 'wednesday tuesday monday unreadable timeless'],
  [undefined, 'nearby', 'tuesday monday unreadable wednesday timeless'],
  // By their places among all posts, whatever the order.
  ['buddy', 'latest', 'tuesday unreadable timeless'],
  ['need', 'nearby', 'wednesday'],
] as const)('%s in the order "%s"', (kind, order, ids) => {
  expect(getPlazaPosts(POSTS, kind, order, '云溪大学').map(({ id }) => id).join(' ')).toBe(ids);
});
