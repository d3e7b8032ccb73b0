import { path } from '@/utils/http/path';
import { request } from '@/utils/http/request';

export type PostMode = 'post' | 'question' | 'event';

export interface PostImage {
  url: string;
  /** Its place among the pictures, from 0. */
  order?: number;
}

/** Who wrote a post or a reply. */
interface Author {
  /** Empty for a student without a nickname. */
  author?: string;
  author_id?: string | number;
  /** A short public name: "@lin". */
  handle?: string;
  avatar?: string;
  school_name?: string;
}

export interface CommunityPost extends Author {
  id: string;
  create_time?: string | number;
  /** "#" and the first topic that says what the post is about. */
  topic?: string;
  body?: string;
  content?: string;
  mode: PostMode;
  images?: PostImage[];
  stats?: { likes?: number; comments?: number; views?: number };
  /** Whether the signed-in student likes it; comes with a single post only. */
  liked?: boolean;
}

export interface CommunityComment extends Author {
  id: string;
  create_time?: string | number;
  body?: string;
  likes?: number;
}

export interface CreatePostBody {
  /** Empty when pictures say it all. */
  content: string;
  mode: PostMode;
  images: Required<PostImage>[];
  topics: string[];
}

interface LikeAnswer {
  liked: boolean;
  like_count: number;
}

export interface ReplyAnswer {
  comment?: CommunityComment;
  comment_count?: number;
}

export const communityApi = {
  getPosts: (page: { current: number; pageSize: number }) =>
    request.get<CommunityPost[] | undefined>('/api/community/posts', { params: page }),
  createPost: (post: CreatePostBody) =>
    request.post('/api/community/posts', post, { encrypt: true }),
  getPostDetail: (id: string) =>
    request.get<CommunityPost | undefined>(path`/api/community/posts/${id}`),
  toggleLike: (id: string) =>
    request.post<LikeAnswer | undefined>(path`/api/community/posts/${id}/like`),
  sharePost: (id: string) => request.post(path`/api/community/posts/${id}/share`),
  getComments: (id: string) =>
    request.get<CommunityComment[] | undefined>(path`/api/community/posts/${id}/comments`),
  createComment: (id: string, content: string) =>
    request.post<ReplyAnswer | undefined>(
      path`/api/community/posts/${id}/comments`,
      { content },
      { encrypt: true },
    ),
};
