import type { RemoteText } from '@/i18n/remote-text';
import { request } from '@/utils/http/request';
import type { VersionRequirement } from '@/utils/shell/app-version';

/** The tools of the Efficiency tab, as the server offers them. */
export interface ExploreConfig {
  version: number;
  categories: ExploreCategory[];
  items: ExploreItem[];
  /** Hosts whose pages may learn who the student is: "market.example", "*.market.example". */
  authContextDomainWhitelist?: string[];
}

export interface ExploreCategory extends VersionRequirement {
  id: string;
  title: RemoteText;
}

export interface ExploreItem extends VersionRequirement {
  id: string;
  categoryId: string;
  title: RemoteText;
  description?: RemoteText;
  /** A sign of the Material Icons: "menu-book". */
  icon?: string;
  /** "#1677FF" */
  color?: string;
  is_advanced?: boolean;
  /** Made by a student. */
  is_user_provided?: boolean;
  /** Whose students see it; nobody's means everybody's. */
  school_ids?: (string | number)[];
  /** For phones of another kind. */
  shortcut?: { url?: string };
  action?: ExploreAction;
}

export const ACTION_TYPES = [
  'open_url',
  'open_webview',
  'dynamic_page',
  'app_route',
  'clipboard_open_url',
  'clipboard_save',
  'copy_text',
  'open_settings',
] as const;

/** What a press does. Which fields count depends on the type; `{{ name }}` stands for an input. */
export interface ExploreAction {
  type: (typeof ACTION_TYPES)[number];
  url?: string;
  /** Goes before `url`. */
  urlTemplate?: string;
  params?: Record<string, unknown>;
  inputs?: ExploreInput[];
  fallbackUrl?: string;
  /** The copied text is put behind it. */
  baseUrl?: string;
  title?: RemoteText;
  fullScreen?: boolean | string | number;
  /** Tells the page who the student is. */
  appendAuthContext?: boolean;
  /** The page is the market, which may share its offers and vibrate. */
  marketplaceMessaging?: boolean;
  text?: RemoteText;
  /** A page of the app. */
  path?: string;
  scriptUrl?: string;
  script?: string;
}

export interface ExploreInput {
  name: string;
  source: 'clipboard' | 'fixed' | 'prompt';
  value?: RemoteText;
  prompt?: { title?: RemoteText; message?: RemoteText; placeholder?: RemoteText; defaultValue?: RemoteText };
  /** Only `false` lets it be empty. */
  required?: boolean;
}

export const exploreConfigApi = {
  getExploreConfig: () => request.get<ExploreConfig>('/api/app-config/explore', { params: { platform: 'android' } }),
};
