export const agreement = {
  loadFailed: 'Load failed',
  version: 'Version',
  effectiveDate: 'Effective Date',
};
