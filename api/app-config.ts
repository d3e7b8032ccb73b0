import { request } from '@/utils/http/request';

export interface PublicAppConfig {
  /** Hides what an app store's reviewers can't use. Only `true` counts. */
  audit_mode?: boolean;
  /** Addresses that web pages reach without the request proxy. */
  webview_proxy_bypass_rules?: string[];
}

export interface AboutConfig {
  description_i18n?: Record<string, string>;
  social_links?: { title: string; value: string; url?: string }[];
}

export const appConfigApi = {
  /** Screens ask by themselves, and go on without an answer. */
  getPublic: () => request.get<PublicAppConfig>('/api/app-config/public', { silent: 'failures' }),
  getAbout: () => request.get<AboutConfig>('/api/app-config/about'),
};
