import type { TextKey } from '@/i18n/texts';

export interface HomeQuickAction {
  id: string;
  titleKey: TextKey;
  /** A picture of the app's package; app.config.ts puts it there. */
  androidIcon: string;
  route: string;
  /** Whether the page takes the place of the open one, or lies above the tabs. */
  navigation: 'replace' | 'push-from-home';
}

/** What a long press on the app's icon offers. */
export const HOME_QUICK_ACTIONS: readonly HomeQuickAction[] = [
  {
    id: 'schedule',
    titleKey: 'home.scheduleShortcut',
    androidIcon: 'quick_action_schedule',
    route: '/(tabs)/schedule',
    navigation: 'replace',
  },
  {
    id: 'import',
    titleKey: 'home.importShortcut',
    androidIcon: 'quick_action_import',
    route: '/schedule-import',
    navigation: 'push-from-home',
  },
  {
    id: 'efficiency',
    titleKey: 'home.exploreShortcut',
    androidIcon: 'quick_action_efficiency',
    route: '/(tabs)/explore',
    navigation: 'replace',
  },
  {
    id: 'documents',
    titleKey: 'home.materialsShortcut',
    androidIcon: 'quick_action_documents',
    route: '/documents',
    navigation: 'push-from-home',
  },
];

export const findHomeQuickAction = (id: string | undefined) => HOME_QUICK_ACTIONS.find((action) => action.id === id);
