import type { Texts } from '../texts';

export const notFound = {
  title: 'Page introuvable',
  cuteTitle: 'Oups, ce chemin ne mène nulle part !',
  hint: "Vous pouvez revenir en arrière ou retourner à l'accueil",
  goBack: 'Page précédente',
  home: "Retour à l'accueil",
} satisfies Texts['notFound'];
