import type { Texts } from '../texts';

export const errors = {
  networkError: 'Network error',
  serverError: 'Server error',
  timeout: 'Timeout',
  unauthorized: 'Unauthorized',
  forbidden: 'Forbidden',
  notFound: 'Not found',
  unknown: 'Unknown',
  schoolNotSelected: 'School not selected',
  schoolNotSelectedDesc: 'School not selected desc',
  goToSelectSchool: 'Go to select school',
} satisfies Texts['errors'];
