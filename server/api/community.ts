import { Hono } from 'hono';
import { z } from 'zod';
import type { CommunityComment, CommunityPost, PostMode } from '@/api/community';
import type { World } from '../app';
import { MINUTE } from '../codes';
import { handleOf } from '../people';
import { bodyOf, ok, pictureAddress, queryOf, Refusal, type Env } from '../reply';
import { onlyOnce } from '../repeats';
import { guestsToo, readerOf } from '../sessions';
import { areaData, newId, type Account, type Data } from '../store';
import { storedPath } from './upload';

interface StoredReply {
  id: string;
  accountId: string;
  createdAt: string;
  body: string;
  likes: number;
}

export interface StoredPost {
  id: string;
  accountId: string;
  createdAt: string;
  content: string;
  mode: PostMode;
  topics: string[];
  /** Where they lie on this server. */
  pictures: string[];
  /** Newest first. */
  replies: StoredReply[];
  /** By their ids; `likes` and `views` count everybody else. */
  likedBy: string[];
  viewedBy: string[];
  likes: number;
  views: number;
  shares: number;
}

const kept = areaData('community', { posts: [] as StoredPost[] });

type NewPost = Pick<StoredPost, 'accountId' | 'createdAt' | 'content' | 'mode' | 'topics' | 'pictures'> & Partial<StoredPost>;

export function addPost(data: Data, post: NewPost) {
  const empty = { replies: [], likedBy: [], viewedBy: [], likes: 0, views: 0, shares: 0 };
  kept(data).posts.push({ id: newId(), ...empty, ...post });
}

/** Chosen by the composer itself: they say nothing about a post. */
const PRESET_TOPICS = ['Campus', 'Market', 'Need', 'Meetup'];

const postsOf = (data: Data, accountId: string) => kept(data).posts.filter((post) => post.accountId === accountId);

export const countPosts = (data: Data, { _id }: Account) => postsOf(data, _id).length;

/** The words of those who have closed their account go with them. */
const isThere =
  ({ accounts }: Data) =>
  ({ accountId }: { accountId: string }) =>
    accounts.some(({ _id, closed }) => _id === accountId && !closed);

const byTime = (a: { createdAt: string }, b: { createdAt: string }) => b.createdAt.localeCompare(a.createdAt);

const liveliness = ({ likes, likedBy, replies }: StoredPost) => likes + likedBy.length + 3 * replies.length;

/** What is new stands first, then what most of the campus talked about this week, then the rest. */
function recommended(posts: StoredPost[], now: Date): StoredPost[] {
  const rank = ({ createdAt }: StoredPost) => {
    const age = now.getTime() - Date.parse(createdAt);
    return age < 60 * MINUTE ? 0 : age < 7 * 24 * 60 * MINUTE ? 1 : 2;
  };
  return posts.toSorted(
    (a, b) => rank(a) - rank(b) || (rank(a) === 1 ? liveliness(b) - liveliness(a) : 0) || byTime(a, b),
  );
}

const newPost = z
  .object({
    content: z.string().trim().max(500),
    mode: z.enum(['post', 'question', 'event'] satisfies PostMode[]),
    images: z.array(z.object({ url: z.url(), order: z.number().int().min(0) })).max(9),
    topics: z.array(z.string().trim().min(1)).max(5),
  })
  .refine(({ content, images }) => content || images.length, 'content');

const newReply = z.object({ content: z.string().trim().min(1) });

const paging = z.object({
  current: z.coerce.number().int().min(1).default(1),
  pageSize: z.coerce.number().int().min(1).max(100).default(20),
});

const ownPaging = z.object({ page: paging.shape.current, pageSize: paging.shape.pageSize });

export function community(world: World) {
  const { store, now } = world;
  const { data } = store;
  const once = onlyOnce(world);

  const find = (id: string): StoredPost => {
    const post = kept(data).posts.find((one) => one.id === id);
    if (!post || !isThere(data)(post)) throw new Refusal(404, '帖子不存在');
    return post;
  };

  return new Hono<Env>()
    .get('/', guestsToo, (c) => {
      const { current, pageSize } = queryOf(c, paging);
      const all = recommended(kept(data).posts.filter(isThere(data)), now());
      const shown = all.slice((current - 1) * pageSize, current * pageSize);
      return ok(c, shown.map((post) => recordOf(data, post, c.req.url)), { total: all.length });
    })
    .post('/', once, async (c) => {
      const { _id: accountId } = c.get('account');
      const { images, ...post } = await bodyOf(c, newPost);
      const pictures = images
        .toSorted((a, b) => a.order - b.order)
        .map(({ url }) => {
          const path = storedPath(store, url, c.req.url);
          if (!path) throw new Refusal(200, '图片需要先上传');
          return path;
        });
      addPost(data, { ...post, pictures, accountId, createdAt: now().toISOString() });
      return ok(c, undefined, { message: '发布成功' });
    })
    .get('/:id', guestsToo, (c) => {
      const post = find(c.req.param('id'));
      const reader = readerOf(c)?._id;
      if (reader && !post.viewedBy.includes(reader)) {
        post.viewedBy.push(reader);
        store.save();
      }
      return ok(c, { ...recordOf(data, post, c.req.url), liked: !!reader && post.likedBy.includes(reader) });
    })
    .post('/:id/like', (c) => {
      const post = find(c.req.param('id'));
      const { _id } = c.get('account');
      const liked = !post.likedBy.includes(_id);
      post.likedBy = liked ? [...post.likedBy, _id] : post.likedBy.filter((id) => id !== _id);
      return ok(c, { liked, like_count: post.likes + post.likedBy.length });
    })
    .post('/:id/share', (c) => {
      find(c.req.param('id')).shares++;
      return ok(c);
    })
    .get('/:id/comments', guestsToo, (c) => {
      const { replies } = find(c.req.param('id'));
      return ok(c, replies.filter(isThere(data)).map((reply) => replyOf(data, reply, c.req.url)));
    })
    .post('/:id/comments', once, async (c) => {
      const { _id: accountId } = c.get('account');
      const { content: body } = await bodyOf(c, newReply);
      const { replies } = find(c.req.param('id'));
      const reply = { id: newId(), accountId, createdAt: now().toISOString(), body, likes: 0 };
      replies.unshift(reply);
      const comment_count = replies.filter(isThere(data)).length;
      return ok(c, { comment: replyOf(data, reply, c.req.url), comment_count });
    });
}

export const ownPosts = ({ store: { data } }: World) =>
  new Hono<Env>().get('/', (c) => {
    const { page, pageSize } = queryOf(c, ownPaging);
    const all = postsOf(data, c.get('account')._id).toSorted(byTime);
    const shown = all.slice((page - 1) * pageSize, page * pageSize);
    return ok(c, shown.map((post) => recordOf(data, post, c.req.url)), { total: all.length });
  });

function authorOf(data: Data, accountId: string, asked: string) {
  const account = data.accounts.find(({ _id }) => _id === accountId)!;
  return {
    author: account.nickname,
    author_id: accountId,
    handle: handleOf(data, account),
    avatar: pictureAddress(account.avatar, asked) || undefined,
    school_name: account.school_name || undefined,
  };
}

function recordOf(data: Data, post: StoredPost, asked: string): CommunityPost {
  const { id, accountId, createdAt, content, mode, topics, pictures, replies, likedBy, viewedBy } = post;
  const topic = topics.find((one) => !PRESET_TOPICS.includes(one));
  return {
    id,
    ...authorOf(data, accountId, asked),
    create_time: createdAt,
    topic: topic && `#${topic}`,
    body: content,
    mode,
    images: pictures.map((path, order) => ({ url: pictureAddress(path, asked), order })),
    stats: {
      likes: post.likes + likedBy.length,
      comments: replies.filter(isThere(data)).length,
      views: post.views + viewedBy.length,
    },
  };
}

const replyOf = (data: Data, { id, accountId, createdAt, body, likes }: StoredReply, asked: string): CommunityComment => ({
  id,
  ...authorOf(data, accountId, asked),
  create_time: createdAt,
  body,
  likes,
});
