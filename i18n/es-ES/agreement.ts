import type { Texts } from '../texts';

export const agreement = {
  loadFailed: 'No se ha podido cargar el documento',
  version: 'Versión',
  effectiveDate: 'En vigor desde',
} satisfies Texts['agreement'];
