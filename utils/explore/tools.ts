import { ACTION_TYPES, type ExploreCategory, type ExploreConfig, type ExploreItem } from '@/api/explore';
import type { EducationalSystem, School } from '@/api/schools';
import { withoutGaps } from '@/utils/http/reply';
import { meetsVersionRequirement } from '@/utils/shell/app-version';

/** Whose tools are shown. */
export interface SchoolContext {
  /** Empty for a guest and for a student without a school. */
  schoolId: string;
  systems: Partial<EducationalSystem>[];
}

/** Nothing when it is no configuration. A gap in its lists would break the tab, and from the phone's copy each time anew. */
export function readExploreConfig(value: unknown): ExploreConfig | undefined {
  const config = value as Partial<ExploreConfig> | null | undefined;
  if (!Array.isArray(config?.categories) || !Array.isArray(config.items)) return undefined;
  return withoutGaps(config as ExploreConfig);
}

/** All and the favourites stand first, unless the server has placed them itself. */
export function listCategories(
  categories: ExploreCategory[],
  { all, favorites }: Record<'all' | 'favorites', string>,
): ExploreCategory[] {
  const listed = categories.filter((category) => meetsVersionRequirement(category));
  const has = (id: string) => listed.some((category) => category.id === id);
  if (!has('all')) listed.unshift({ id: 'all', title: all });
  if (!has('favorites')) listed.splice(listed[0].id === 'all' ? 1 : 0, 0, { id: 'favorites', title: favorites });
  return listed;
}

export function isExploreItemVisible(item: ExploreItem, { schoolId, systems }: SchoolContext): boolean {
  const { action, shortcut, school_ids: schools } = item;
  if (!meetsVersionRequirement(item) || !action || !ACTION_TYPES.includes(action.type) || shortcut?.url) return false;
  // Whoever can import grades has them, whatever the server says of schools.
  if (action.type === 'app_route' && action.path === '/grades') return systems.some((one) => one.grade_parse_rule_id);
  if (!Array.isArray(schools) || !schools.length) return true;
  return schoolId.trim() !== '' && schools.some((id) => String(id).trim() === schoolId);
}

export interface Section {
  id: string;
  category: ExploreCategory;
  items: ExploreItem[];
}

/** What stands below the chosen category; sections without tools are left out. */
export function sectionsOf(selected: string, categories: ExploreCategory[], visible: ExploreItem[]): Section[] {
  const shown =
    selected === 'all'
      ? categories.filter(({ id }) => id !== 'all' && id !== 'favorites')
      : [categories.find(({ id }) => id === selected) ?? { ...categories[0], id: selected }];
  return shown
    .map((category) => ({
      id: category.id,
      category,
      items: visible.filter(({ categoryId }) => categoryId === category.id),
    }))
    .filter(({ items }) => items.length);
}

/** In the student's order, the newest first. One that is hidden for a moment keeps its place. */
export const favoriteItems = (favorites: readonly string[], visible: ExploreItem[]): ExploreItem[] =>
  favorites.flatMap((id) => visible.find((item) => item.id === id) ?? []);

export const toggled = (favorites: readonly string[], id: string): string[] =>
  favorites.includes(id) ? favorites.filter((one) => one !== id) : [id, ...favorites];

/** What a student finds among the favourites before choosing any. */
export const FIRST_FAVORITES = ['documents'];

/** `null` when there are none yet. */
export const readFavorites = (stored: unknown): string[] | null =>
  Array.isArray(stored) && stored.length ? stored.filter((id) => typeof id === 'string') : null;

/** Older schools have a single address, which needs no name of its own. */
export function systemsOf({ educational_systems: systems, educational_system_url: url }: School): Partial<EducationalSystem>[] {
  // The phone keeps what the server said: anything else than a list would break the tab each time anew.
  if (Array.isArray(systems)) return systems;
  return url ? [{ url }] : [];
}

const PLAIN_NAMES = ['', '教务系统', '教務系統', 'educational system'];

/** Most schools call it what it is; then it has the app's word in the student's language. */
export const formatSystemName = ({ name = '' }: Partial<EducationalSystem>, plainName: string): string =>
  PLAIN_NAMES.includes(name.trim().toLowerCase()) ? plainName : name;
