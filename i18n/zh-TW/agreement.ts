import type { Texts } from '../texts';

export const agreement = {
  loadFailed: 'Load failed',
  version: '版本',
  effectiveDate: '生效日期',
} satisfies Texts['agreement'];
