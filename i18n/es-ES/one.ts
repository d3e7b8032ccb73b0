export const one: Record<string, string> = {
  'documents.downloadCount': 'Descarga',
  'home.daysToRest': 'Falta {days} día para las vacaciones',
  'home.todayCoursesCount': '{count} clase hoy',
  'home.todayCoursesCountDesc': '{count} clase hoy',
};
