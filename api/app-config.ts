import { request } from '@/utils/http/request';

export interface PublicAppConfig {
  /** Hides what an app store's reviewers can't use. Only `true` counts. */
  audit_mode?: boolean;
  /** Addresses that web pages reach without the request proxy. */
  webview_proxy_bypass_rules?: string[];
}

export interface AboutSocialLink {
  /** These two are keys of the app's texts when they begin with "aboutPage.". */
  title: string;
  value?: string;
  url: string;
}

export interface AboutConfig {
  description_i18n?: Record<string, string>;
  social_links?: AboutSocialLink[];
}

export const appConfigApi = {
  getPublic: () => request.get<PublicAppConfig>('/api/app-config/public'),
  getAbout: () => request.get<AboutConfig>('/api/app-config/about'),
};
