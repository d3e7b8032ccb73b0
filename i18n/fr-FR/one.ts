export const one: Record<string, string> = {
  'documents.downloadCount': 'Téléchargement',
  'home.daysToRest': '{days} jour avant les vacances',
  'schedule.settings.schoolTimeNodeSectionCount': '{count} période',
};
