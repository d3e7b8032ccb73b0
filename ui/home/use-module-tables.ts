import { useLanguage } from '@/ui/providers/language';
import type { TableHintName } from '@/ui/timetable/table-hint';
import { toHomeTable, type HomeTable } from '@/utils/home/day-courses';
import { useHome } from '@/utils/home/home';
import { CURRENT_TABLE_SOURCE_ID, resolveSourceIds, SOURCE_LISTS, type SourcedModule } from '@/utils/home/sources';
import { useCurrentTable } from '@/utils/timetable/current-table';

interface ModuleTables {
  tables: HomeTable[];
  /**
   * Why a day without courses isn't yet known to be free: an answer is awaited, or none came. Nothing once every table
   * is known.
   */
  gap?: 'waiting' | TableHintName;
}

/** The tables that a student chose for a module, the current one among them or not. */
export function useModuleTables(module: SourcedModule): ModuleTables {
  const ids = useSourceIds(module);
  const getName = useSourceName();
  const isKnown = useCurrentTable((current) => current.isKnown);
  const problem = useCurrentTable((current) => current.problem);
  const tableId = useCurrentTable((current) => current.tableId);
  const weeks = useCurrentTable((current) => current.table);
  const courses = useCurrentTable((current) => current.courses);
  const timeSlots = useCurrentTable((current) => current.timeSlots);
  const sourceTables = useHome((home) => home.sourceTables);

  const sources = ids.map((id): { table?: HomeTable; gap?: ModuleTables['gap'] } => {
    const name = ids.length > 1 ? getName(id) : undefined;
    if (id === CURRENT_TABLE_SOURCE_ID) {
      const table = toHomeTable({ tableId, weeks, courses, timeSlots }, name);
      return { table, gap: isKnown ? undefined : (problem ?? 'waiting') };
    }
    const { bundle, isUnreachable } = sourceTables[id] ?? {};
    if (!bundle) return { gap: isUnreachable ? 'unreachable' : 'waiting' };
    return { table: toHomeTable({ ...bundle, tableId: id, weeks: bundle.scheduleConfig }, name) };
  });
  return { tables: sources.flatMap(({ table }) => table ?? []), gap: sources.find(({ gap }) => gap)?.gap };
}

/** The chosen tables, the current one by its sign. */
export function useSourceIds(module: SourcedModule): string[] {
  const chosen = useHome((home) => home.sources[SOURCE_LISTS[module]]);
  return resolveSourceIds(chosen, useCurrentTable((current) => current.tableId));
}

export function useSourceName(): (id: string) => string {
  const { t, isChinese } = useLanguage();
  const currentName = useCurrentTable((current) => current.table.tableName);
  const tableList = useHome((home) => home.tableList);
  const sourceTables = useHome((home) => home.sourceTables);
  return (id) =>
    id === CURRENT_TABLE_SOURCE_ID
      ? currentName || t('home.currentSchedule')
      : tableList.find((table) => table.id === id)?.tableName ||
        sourceTables[id]?.bundle?.scheduleConfig.tableName ||
        t(isChinese ? 'common.schedule' : 'home.unnamedTable');
}
