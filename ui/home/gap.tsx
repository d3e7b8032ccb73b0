import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { TableHint, type TableHintName } from '@/ui/timetable/table-hint';
import { refreshHome } from '@/utils/home/source-tables';
import { getCardStyle } from './card';

const retry = () => void refreshHome();

export interface GapProps {
  gap: 'waiting' | TableHintName;
}

/** In place of classes that nobody has told yet: an empty card as long as an answer is awaited, then why there is none. */
export function Gap({ gap }: GapProps) {
  const styles = useStyles();
  return <View style={styles.card}>{gap !== 'waiting' && <TableHint name={gap} onRetry={retry} />}</View>;
}

const useStyles = makeStyles((theme, isDark) => ({
  card: { ...getCardStyle(theme, isDark), minHeight: 216 },
}));
