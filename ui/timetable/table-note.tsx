import { StyleSheet } from 'react-native';
import { Pressable } from '@/ui/controls/pressable';
import { useLanguage } from '@/ui/providers/language';
import type { Grid } from './grid';
import { PlainScroll, PlainText, PlainView } from './plain';
import { GRID_MARGIN, TIME_COLUMN_WIDTH } from './time-slot-column';

const LINES = 4;

/** What a student wrote under the table; a press changes it. */
export function TableNote({ grid: { settings, colors }, onPress }: { grid: Grid; onPress: () => void }) {
  const { t } = useLanguage();
  const size = settings.itemTextSize ?? 1;
  const text = { fontSize: 12 * size, lineHeight: 18 * size };
  const note = settings.note?.trim();
  return (
    <Pressable
      label={note ? `${t('schedule.courseNote')}: ${note}` : t('schedule.tableNoteEmptyHint')}
      onPress={onPress}
      style={[styles.row, { height: LINES * text.lineHeight + 16 }]}
    >
      {colors.veil && <PlainView style={[styles.veil, { backgroundColor: colors.veil }]} />}
      <PlainText numberOfLines={1} style={[styles.label, text, { color: colors.grid.secondary }]}>
        {t('schedule.courseNote')}
      </PlainText>
      <PlainScroll style={styles.note}>
        <PlainText style={[styles.words, text, note ? [{ color: colors.grid.primary }, colors.gridShadow] : [styles.hint, { color: colors.grid.secondary }]]}>
          {note || t('schedule.tableNoteEmptyHint')}
        </PlainText>
      </PlainScroll>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  veil: { position: 'absolute', top: 4, bottom: 4, left: GRID_MARGIN + TIME_COLUMN_WIDTH + 1, right: GRID_MARGIN + 1, borderRadius: 8 },
  // A browser makes a button as narrow as its text, and sets that in the middle.
  row: { width: '100%', flexDirection: 'row', paddingHorizontal: GRID_MARGIN, paddingVertical: 8 },
  // Longer words reach over the veil, which a browser would otherwise draw above them.
  label: { position: 'relative', minWidth: TIME_COLUMN_WIDTH, textAlign: 'center' },
  note: { flex: 1, paddingHorizontal: 6 },
  words: { textAlign: 'left' },
  hint: { fontStyle: 'italic' },
});
