import type { Texts } from '../texts';

export const agreement = {
  loadFailed: 'Load failed',
  version: 'Version',
  effectiveDate: 'Effective Date',
} satisfies Texts['agreement'];
