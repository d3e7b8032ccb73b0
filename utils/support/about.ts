import Constants from 'expo-constants';
import type { AboutSocialLink } from '@/api/app-config';
import { serviceAddress } from '@/utils/http/config';
import { buildSettings } from '@/utils/shell/build-settings';

const DESCRIPTION = {
  'zh-CN': 'Morvik是一款面向校园场景的课程管理工具，帮助你更高效地查看课表、管理提醒，并持续优化日常学习体验。',
  'en-US':
    'Morvik is a campus-focused schedule app built to help you view classes, manage reminders, and streamline everyday study life.',
};

/** The server's sentence about the app, in the language or the nearest one; else the built-in one. */
export function describeApp(texts: Record<string, string> | undefined, language: string): string {
  const [base] = language.split('-');
  const nearest = base === 'zh' ? 'zh-CN' : 'en-US';
  return texts?.[language] || texts?.[base] || texts?.[nearest] || DESCRIPTION[nearest];
}

const NAME = encodeURIComponent('Morvik');

/** Where the app is found elsewhere, unless the server names other places. A build may know only some. */
export function builtInLinks(): AboutSocialLink[] {
  const search = (title: string, site: string, page: string) => ({
    title: `aboutPage.${title}`,
    value: 'aboutPage.socialSearchApp',
    url: site && site + page,
  });
  return [
    search('socialDouyin', serviceAddress('douyinUrl'), `/search/${NAME}`),
    search('socialXiaohongshu', serviceAddress('xiaohongshuUrl'), `/search_result?keyword=${NAME}`),
    search('socialWeibo', serviceAddress('weiboUrl'), `/weibo?q=${NAME}`),
    { title: 'aboutPage.socialWebsite', value: buildSettings.websiteHost, url: serviceAddress('websiteUrl') },
  ].filter(({ url }) => url);
}

/** "v1.0.0 (1)", as it was built. */
export const getBuiltVersion = (): string =>
  `v${Constants.expoConfig?.version ?? '0.0.0'} (${buildSettings.versionCode})`;
