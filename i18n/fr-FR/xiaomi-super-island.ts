import type { Texts } from '../texts';

export const xiaomiSuperIsland = {
  roomPending: 'Salle à confirmer',
  nextClassText: 'Ensuite : {courseName} à {startTime}{roomSegment}',
  breakRest: 'Pause',
  startsAtText: 'Début à {startTime}{roomSegment}',
  statusAfterClass: 'Tous les cours du jour sont terminés',
  afternoonClassText: '{courseName} à {startTime}',
  statusBetweenSessions: 'Aucun cours en ce moment',
  noCoursesToday: "Pas de cours aujourd'hui",
  statusInClass: 'En cours',
  statusBeforeClass: 'Bientôt',
  courseEnded: 'Cours terminé',
  scheduleActivity: 'Suivi des cours',
} satisfies Texts['xiaomiSuperIsland'];
