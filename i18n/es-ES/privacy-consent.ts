import type { Texts } from '../texts';

export const privacyConsent = {
  title: 'Privacy Notice',
  desc:
    'To protect your personal information, please read and fully understand the Terms of Service and Privacy Policy before using this app. We process your information as described in these documents to provide core features and improve your experience.',
  tip: 'By tapping “Agree and Continue”, you confirm that you have read and agreed to the above documents.',
  viewUserAgreement: 'View Terms of Service',
  viewPrivacyPolicy: 'View Privacy Policy',
  personalInformationCollectionList: 'Personal Information Collection List',
  thirdPartySharingList: 'Third-Party Personal Information Sharing List',
  viewPersonalInformationCollectionList: 'View Personal Information Collection List',
  viewThirdPartySharingList: 'View Third-Party Personal Information Sharing List',
  agree: 'Agree and Continue',
  disagree: 'Disagree',
  disagreeAndExit: 'Disagree and Exit',
  disagreeTitle: 'You chose to disagree',
  disagreeMessage: 'You need to agree to the Privacy Policy to continue using this app.',
  saveFailed: 'Failed to save your consent. Please try again.',
} satisfies Texts['privacyConsent'];
