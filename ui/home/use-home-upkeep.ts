import { useEffect } from 'react';
import { useHome } from '@/utils/home/home';
import { readHome } from '@/utils/home/reading';
import { completeSourceTables, loadHomeTableList, reloadSourceTables } from '@/utils/home/source-tables';
import { useCurrentTable } from '@/utils/timetable/current-table';

/** Reads how the student arranged Home, and keeps the tables at hand that were chosen beside the current one. */
export function useHomeUpkeep() {
  const isRead = useHome((home) => home.isRead);
  const sources = useHome((home) => home.sources);
  const isEditing = useHome((home) => home.isEditing);
  const tableId = useCurrentTable((current) => current.tableId);
  const changes = useCurrentTable((current) => current.changes);

  useEffect(() => void readHome(), []);
  useEffect(() => {
    // Until then the current table might be loaded twice.
    if (isRead && tableId) completeSourceTables();
  }, [isRead, sources, tableId]);
  useEffect(() => {
    if (changes > 0) void reloadSourceTables();
  }, [changes]);
  useEffect(() => {
    // Whoever adds or deletes one in the Schedule tab meanwhile finds it so.
    if (isEditing) void loadHomeTableList();
  }, [isEditing, tableId, changes]);
}
