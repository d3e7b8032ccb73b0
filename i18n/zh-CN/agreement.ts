import type { Texts } from '../texts';

export const agreement = {
  loadFailed: '协议加载失败',
  version: '版本',
  effectiveDate: '生效日期',
} satisfies Texts['agreement'];
