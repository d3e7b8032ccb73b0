import type { Texts } from '../texts';

export const errors = {
  networkError: 'Échec de la connexion réseau',
  serverError: 'Erreur du serveur, veuillez réessayer plus tard',
  timeout: 'La demande a expiré, veuillez réessayer',
  unauthorized: 'Votre session a pris fin, veuillez vous reconnecter',
  forbidden: "Vous n'avez pas l'autorisation de faire cela",
  notFound: "Ce contenu n'existe plus",
  unknown: 'Erreur inconnue',
  schoolNotSelected: "Choisissez d'abord un établissement",
  schoolNotSelectedDesc: "Les horaires des cours et le mode d'import dépendent de votre établissement.",
  goToSelectSchool: 'Choisir',
  uploadNotStarted: "L'envoi n'a pas pu commencer, veuillez réessayer plus tard",
  uploadRefused: "Échec de l'envoi ({status}) : {reason}",
} satisfies Texts['errors'];
