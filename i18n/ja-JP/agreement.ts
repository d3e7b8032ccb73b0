import type { Texts } from '../texts';

export const agreement = {
  loadFailed: 'Load failed',
  version: 'バージョン',
  effectiveDate: '施行日',
} satisfies Texts['agreement'];
