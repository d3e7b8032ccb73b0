import type { Texts } from '../texts';

export const agreement = {
  loadFailed: '文件載入失敗',
  version: '版本',
  effectiveDate: '生效日期',
} satisfies Texts['agreement'];
