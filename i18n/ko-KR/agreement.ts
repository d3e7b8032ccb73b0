import type { Texts } from '../texts';

export const agreement = {
  loadFailed: 'Load failed',
  version: '버전',
  effectiveDate: '시행일',
} satisfies Texts['agreement'];
