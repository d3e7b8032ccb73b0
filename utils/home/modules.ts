const HOME_MODULE_IDS = ['weather', 'progress', 'shortcuts', 'timeline', 'todaySchedule'] as const;

export type HomeModuleId = (typeof HOME_MODULE_IDS)[number];

export interface HomeModule {
  id: HomeModuleId;
  enabled: boolean;
}

/** The modules in the student's order, the hidden ones included. */
export type HomeModuleLayout = readonly HomeModule[];

export const DEFAULT_HOME_MODULES: HomeModuleLayout = [
  { id: 'weather', enabled: true },
  { id: 'progress', enabled: false },
  { id: 'shortcuts', enabled: false },
  { id: 'timeline', enabled: true },
  { id: 'todaySchedule', enabled: false },
];

/** The default of earlier versions. */
export const LEGACY_DEFAULT_HOME_MODULES: HomeModuleLayout = [
  { id: 'weather', enabled: true },
  { id: 'progress', enabled: false },
  { id: 'shortcuts', enabled: false },
  { id: 'todaySchedule', enabled: true },
  { id: 'timeline', enabled: false },
];

export const isSameHomeModuleLayout = (a: HomeModuleLayout, b: HomeModuleLayout): boolean =>
  a.length === b.length && a.every(({ id, enabled }, place) => b[place].id === id && b[place].enabled === enabled);

/**
 * The stored arrangement, with every module exactly where it belongs now. The default of earlier versions gives way to
 * today's once; `isOwnChoice` says that this is over, and that whoever has it now wants it so.
 */
export function mergeHomeModules(storedText: string | null, isOwnChoice = false): HomeModuleLayout {
  const entries = readList(storedText);
  if (!entries) return DEFAULT_HOME_MODULES;
  const kept: HomeModule[] = entries.flatMap((entry) => {
    const { id, enabled } = (entry ?? {}) as { id?: unknown; enabled?: unknown };
    const isOn = enabled !== false;
    // One module of an early version has become three.
    if (id === 'overview') return (['weather', 'progress', 'shortcuts'] as const).map((part) => ({ id: part, enabled: isOn }));
    const known = HOME_MODULE_IDS.find((one) => one === id);
    return known ? [{ id: known, enabled: isOn }] : [];
  });
  const unique = kept.filter(({ id }, place) => kept.findIndex((one) => one.id === id) === place);
  const layout = [...unique, ...DEFAULT_HOME_MODULES.filter(({ id }) => !kept.some((one) => one.id === id))];
  return !isOwnChoice && isSameHomeModuleLayout(layout, LEGACY_DEFAULT_HOME_MODULES) ? DEFAULT_HOME_MODULES : layout;
}

function readList(text: string | null): unknown[] | null {
  try {
    const value: unknown = JSON.parse(text ?? '');
    return Array.isArray(value) ? value : null;
  } catch {
    return null;
  }
}
