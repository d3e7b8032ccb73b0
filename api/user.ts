import type { RemoteText } from '@/i18n/remote-text';
import { path } from '@/utils/http/path';
import { request, type RequestOptions } from '@/utils/http/request';
import type { CommunityPost } from './community';
import type { Identified } from './schedule';

/** A student as the server knows them, and as the phone remembers the signed-in one. */
export interface UserProfile {
  _id?: string;
  /** Some replies carry the id under this name. */
  id?: string;
  nickname?: string;
  avatar?: string;
  email?: string;
  /** 0 not stated, 1 male, 2 female. */
  gender?: 0 | 1 | 2;
  birthday?: string;
  introduction?: string;
  /** Empty when no school is chosen, or when its name was typed. Old records hold the whole school in place of its id. */
  school_id?: string | Identified;
  school_name?: string;
  department?: string;
  enrollment_year?: number | null;
  /** How often the school may still be changed this year. */
  school_info_changes_remaining?: number;
  need_complete_profile?: boolean;
  profile_completed?: boolean;
  /** The ways to sign in that belong to the account. */
  bindings?: Partial<Record<'wechat' | 'apple' | 'douyin' | 'qq' | 'email', boolean>>;
  document_count?: number;
  post_count?: number;
  followers_count?: number;
  following_count?: number;
  collection_count?: number;
  contribution_points?: number;
  /** False when the server doesn't hold the caller as signed in. */
  isLoggedIn?: boolean;
}

/** What the server gives with an accepted sign-in, beside the profile. */
export interface LoginResponse {
  token?: string;
}

export interface PageNumberQuery {
  /** From 1. */
  page: number;
  pageSize: number;
}

export interface NotificationRecord {
  /** One that begins with "broadcast_" went to everybody and can't be deleted. */
  id: string;
  type?: string;
  title?: string;
  title_i18n?: RemoteText;
  content?: string;
  content_i18n?: RemoteText;
  /** The text as HTML. */
  content_rich?: string;
  content_rich_i18n?: RemoteText;
  /** What opens when the student follows the message: a screen, a web page or another app. */
  action_type?: 'none' | 'path' | 'url' | 'deeplink';
  action_value?: string;
  is_read?: boolean;
  createdAt?: string;
}

/** Where the server can push messages to this phone. */
export interface PushEndpoint {
  provider: 'fcm' | 'honor' | 'huawei' | 'oppo' | 'vivo' | 'xiaomi';
  token: string;
  platform: 'android';
  channel?: string;
  timeZone?: string;
  metadata?: { xiaomiSuperIslandEnabled: boolean; xiaomiSuperIslandTableId: string };
}

/** What another app hands back after it has recognised the student. */
export interface AuthorisationCode {
  code: string;
  state: string;
}

export interface QqAuthorisation {
  openId: string;
  accessToken: string;
}

/** Where the mini program that binds the account opens. */
export interface WechatBindRequest {
  requestId?: string;
  appid?: string;
  path?: string;
  query?: string;
  envVersion?: string;
  appEnv?: string;
}

export const userApi = {
  getProfile: (options?: RequestOptions) => request.get<UserProfile>('/api/user/profile', options),
  updateProfile: (profile: Partial<UserProfile>) =>
    request.put<UserProfile>('/api/user/profile', profile, { encrypt: true }),
  uploadAvatar: (form: FormData) =>
    request.post('/api/user/avatar', form, { headers: { 'Content-Type': 'multipart/form-data' } }),
  getUserStats: () => request.get('/api/user/stats'),

  // Signing in and out
  sendVerificationCode: (data: { email: string; type: 'login' }) =>
    request.post('/api/login/email/code', data),
  login: (credentials: { email: string; code: string }) =>
    request.post<UserProfile, LoginResponse>('/api/login/email', credentials, { encrypt: true }),
  register: (data: Record<string, unknown>) => request.post('/api/login/register', data, { encrypt: true }),
  changePassword: (data: Record<string, unknown>) =>
    request.post('/api/user/change-password', data, { encrypt: true }),
  logout: () => request.post('/api/logout'),
  deleteAccount: (data: Record<string, unknown>) => request.delete('/api/user/account', { data, encrypt: true }),
  /** Asks for the account to be closed, which happens after a review. */
  requestDeletion: () => request.post('/api/user/delete-account'),

  // Signing in with another account
  loginWithApple: (data: Record<string, unknown>) =>
    request.post<UserProfile, LoginResponse>('/api/login/apple', data, { encrypt: true }),
  requestDouyinLogin: () =>
    request.post<{ state?: string } | undefined, { state?: string }>('/api/login/douyin/request'),
  loginWithDouyin: (data: AuthorisationCode) =>
    request.post<UserProfile, LoginResponse>('/api/login/douyin', data, { encrypt: true }),
  loginWithQq: (data: QqAuthorisation) =>
    request.post<UserProfile, LoginResponse>('/api/login/qq', data, { encrypt: true }),
  requestWechatLoginId: (pushEndpoint?: PushEndpoint) => request.post('/api/login/wechat/request', { pushEndpoint }),
  getWechatLoginResult: (requestId: string) =>
    request.get<UserProfile, LoginResponse & { status?: string }>('/api/login/wechat/result', { params: { requestId } }),

  // The address of the account
  sendCurrentEmailCode: () => request.post('/api/user/email/send-current-code'),
  verifyCurrentEmail: (data: { code: string }) => request.post('/api/user/email/verify-current', data),
  sendBindEmailCode: (email: string) => request.post('/api/user/email/send-code', { email }),
  bindEmail: (data: { email: string; code: string }) => request.put('/api/user/email', data),

  // Other accounts that open this one
  requestBindWechat: (pushEndpoint?: PushEndpoint) =>
    request.post<WechatBindRequest | undefined, WechatBindRequest>('/api/user/bind/wechat/request', { pushEndpoint }),
  getBindWechatResult: (requestId: string) =>
    request.get<unknown, { status?: string; bindSuccess?: boolean }>('/api/user/bind/wechat/result', {
      params: { requestId },
      timeout: 10_000,
    }),
  unbindWechat: () => request.post('/api/user/unbind/wechat'),
  bindApple: (data: Record<string, unknown>) => request.post('/api/user/bind/apple', data),
  unbindApple: () => request.post('/api/user/unbind/apple'),
  bindDouyin: (data: AuthorisationCode) =>
    request.post('/api/user/bind/douyin', data, { encrypt: true }),
  unbindDouyin: () => request.post('/api/user/unbind/douyin'),
  bindQq: (data: QqAuthorisation) => request.post('/api/user/bind/qq', data, { encrypt: true }),
  unbindQq: () => request.post('/api/user/unbind/qq'),

  // Own posts and other students
  getMyPosts: (page: PageNumberQuery) =>
    request.get<CommunityPost[] | undefined>('/api/user/posts', { params: { ...page } }),
  getMyCollections: (page: PageNumberQuery) => request.get('/api/user/collections', { params: { ...page } }),
  getMyFollowing: (page: PageNumberQuery) => request.get('/api/user/following', { params: { ...page } }),
  getMyFollowers: (page: PageNumberQuery) => request.get('/api/user/followers', { params: { ...page } }),
  followUser: (userId: string) => request.post(path`/api/user/follow/${userId}`),
  unfollowUser: (userId: string) => request.delete(path`/api/user/follow/${userId}`),

  // Messages
  getNotifications: (page: PageNumberQuery) =>
    request.get<NotificationRecord[]>('/api/user/notifications', { params: { ...page } }),
  getNotificationById: (id: string) =>
    request.get<NotificationRecord>(path`/api/user/notifications/${id}`),
  markNotificationAsRead: (id: string) =>
    request.put(path`/api/user/notifications/${id}/read`),
  markAllNotificationsAsRead: () =>
    request.put('/api/user/notifications/read-all'),
  deleteNotification: (id: string) => request.delete(path`/api/user/notifications/${id}`),
  getUnreadCount: () =>
    request.get<{ count: number }>('/api/user/notifications/unread-count'),

  // Pushed messages
  savePushToken: (pushToken: string, timeZone: string) =>
    request.put('/api/user/push-token', { pushToken, timeZone }),
  savePushEndpoint: (endpoint: PushEndpoint) => request.put('/api/user/push-endpoint', endpoint),
};
