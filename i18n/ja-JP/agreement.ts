import type { Texts } from '../texts';

export const agreement = {
  loadFailed: '文書を読み込めませんでした',
  version: 'バージョン',
  effectiveDate: '施行日',
} satisfies Texts['agreement'];
