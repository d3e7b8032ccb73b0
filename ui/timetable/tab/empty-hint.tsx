import { View } from 'react-native';
import { CUSTOM_TAB_BAR_RESERVED_SPACE } from '@/ui/controls/tab-bar';
import { makeStyles } from '@/ui/providers/styles';
import { TableHint, type TableHintName } from '@/ui/timetable/table-hint';
import { isSettled, useCurrentTable, type CurrentTable } from '@/utils/timetable/current-table';
import { loadScheduleFromServer } from '@/utils/timetable/current-table-loading';

function getHint(current: CurrentTable): TableHintName | undefined {
  if (!isSettled(current) || current.courses.length > 0) return undefined;
  // A table that is known to be empty stays so without the server.
  return current.isKnown && current.problem === 'unreachable' ? 'empty' : (current.problem ?? 'empty');
}

const retry = () => void loadScheduleFromServer({ isAsked: true });

/** In the middle of a timetable without courses: why, and the next step. */
export function EmptyHint() {
  const styles = useStyles();
  const hint = useCurrentTable(getHint);
  if (!hint) return null;
  return (
    <View style={styles.place}>
      <View style={styles.card}>
        <TableHint name={hint} onRetry={retry} />
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  /** The week beside it can still be swiped and tapped. */
  place: {
    position: 'absolute',
    inset: 0,
    paddingTop: 96,
    paddingBottom: CUSTOM_TAB_BAR_RESERVED_SPACE,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  card: {
    width: 272,
    borderRadius: 20,
    backgroundColor: theme.card,
    boxShadow: '0 8px 32px rgba(15, 23, 42, 0.14)',
  },
}));
