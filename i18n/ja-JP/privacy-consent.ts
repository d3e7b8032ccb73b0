import type { Texts } from '../texts';

export const privacyConsent = {
  title: 'Title',
  desc: 'Desc',
  tip: 'By tapping “Agree and Continue”, you confirm that you have read and agreed to the above documents.',
  viewUserAgreement: 'View user agreement',
  viewPrivacyPolicy: 'View privacy policy',
  personalInformationCollectionList: 'Personal information collection list',
  thirdPartySharingList: 'Third party sharing list',
  viewPersonalInformationCollectionList: 'View personal information collection list',
  viewThirdPartySharingList: 'View third party sharing list',
  agree: 'Agree',
  disagree: 'Disagree',
  disagreeAndExit: 'Disagree and exit',
  disagreeTitle: 'Disagree title',
  disagreeMessage: 'Disagree message',
  saveFailed: 'Save failed',
} satisfies Texts['privacyConsent'];
