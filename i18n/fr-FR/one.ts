export const one: Record<string, string> = {
  'home.daysToRest': '{days} jour avant les vacances',
  'schedule.settings.schoolTimeNodeSectionCount': '{count} période',
};
