import type { Texts } from '../texts';

export const agreement = {
  loadFailed: '문서를 불러오지 못했습니다',
  version: '버전',
  effectiveDate: '시행일',
} satisfies Texts['agreement'];
