import type { Texts } from '../texts';

export const xiaomiSuperIsland = {
  roomPending: 'Aula por confirmar',
  nextClassText: 'Próxima: {courseName} a las {startTime}{roomSegment}',
  breakRest: 'Descanso',
  startsAtText: 'Empieza a las {startTime}{roomSegment}',
  statusAfterClass: 'Hoy ya no quedan clases',
  afternoonClassText: '{courseName} a las {startTime}',
  statusBetweenSessions: 'Ninguna clase en curso',
  noCoursesToday: 'Hoy no hay clases',
  statusInClass: 'En clase',
  statusBeforeClass: 'Empieza pronto',
  courseEnded: 'Clase terminada',
  scheduleActivity: 'Estado del horario',
} satisfies Texts['xiaomiSuperIsland'];
