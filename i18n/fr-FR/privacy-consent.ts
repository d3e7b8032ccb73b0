import type { Texts } from '../texts';

export const privacyConsent = {
  title: 'Vos données personnelles',
  desc: "Pour protéger vos données personnelles, veuillez lire attentivement les Conditions d'utilisation et la Politique de confidentialité avant d'utiliser cette application. Nous traitons vos données comme décrit dans ces documents, afin d'assurer les fonctions essentielles et d'améliorer votre expérience.",
  tip: 'En appuyant sur « Accepter et continuer », vous confirmez avoir lu et accepté les documents ci-dessus.',
  viewUserAgreement: "Voir les Conditions d'utilisation",
  viewPrivacyPolicy: 'Voir la Politique de confidentialité',
  personalInformationCollectionList: 'Données collectées',
  thirdPartySharingList: 'Partage avec des tiers',
  viewPersonalInformationCollectionList: 'Voir la liste des données collectées',
  viewThirdPartySharingList: 'Voir la liste des données partagées avec des tiers',
  agree: 'Accepter et continuer',
  disagree: 'Refuser',
  disagreeAndExit: 'Refuser et quitter',
  disagreeTitle: 'Vous avez refusé',
  disagreeMessage: 'Pour continuer à utiliser cette application, vous devez accepter la Politique de confidentialité.',
  saveFailed: "Votre accord n'a pas pu être enregistré. Veuillez réessayer.",
} satisfies Texts['privacyConsent'];
