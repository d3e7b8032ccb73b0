export const errors = {
  networkError: 'Network connection failed',
  serverError: 'Server error. Please try again later.',
  timeout: 'The request timed out. Please try again.',
  unauthorized: 'Please login again',
  forbidden: 'You don’t have permission to do this',
  notFound: 'This content no longer exists',
  unknown: 'Unknown error',
  schoolNotSelected: 'Please select a school first',
  schoolNotSelectedDesc: 'Your schedule’s class times and import method depend on your school.',
  goToSelectSchool: 'Select School',
  uploadNotStarted: 'The upload could not be started. Please try again later.',
  uploadRefused: 'Upload failed ({status}): {reason}',
};
