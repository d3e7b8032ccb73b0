export const agreement = {
  loadFailed: 'Failed to load the document',
  version: 'Version',
  effectiveDate: 'Effective Date',
};
