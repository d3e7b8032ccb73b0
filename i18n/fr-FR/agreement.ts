import type { Texts } from '../texts';

export const agreement = {
  loadFailed: 'Impossible de charger le document',
  version: 'Version',
  effectiveDate: 'Entrée en vigueur',
} satisfies Texts['agreement'];
