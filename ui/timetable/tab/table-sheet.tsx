import { useWindowDimensions, View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Icon } from '@/ui/controls/icon';
import { Loading } from '@/ui/controls/loading';
import { Pressable } from '@/ui/controls/pressable';
import { ReorderList } from '@/ui/controls/reorder-list';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useCurrentTable } from '@/utils/timetable/current-table';
import { nameAmong, sharesName } from '@/utils/timetable/table-list';
import { HeaderCard } from './header-card';
import type { OverlayProps } from './overlays';
import { createTable, deleteTable, openTableSettings, reorderTables, selectTable, useTables } from './tables';

const ROW_HEIGHT = 52;

/** The student's tables: to switch to one, put them in order, set up, delete or add one. */
export const ScheduleMoreSheet = ({ visible, onClose }: OverlayProps<'tables'>) => (
  <HeaderCard visible={visible} onClose={onClose} wide>
    <Tables />
  </HeaderCard>
);

/** They are asked for as long as the card is open. */
function Tables() {
  const { t } = useLanguage();
  const styles = useStyles();
  const shownId = useCurrentTable(({ tableId }) => tableId);
  const { tables, isCreating } = useTables();
  const rowHeight = ROW_HEIGHT * Math.max(1, useWindowDimensions().fontScale);
  if (!tables) return <Loading text={t('common.loading')} />;
  return (
    <View style={styles.content}>
      <View style={styles.head}>
        <Text variant="heading" role="heading">
          {t('schedule.switchTableList')}
        </Text>
        {tables.length !== 1 && (
          <Text variant="caption">{t(tables.length ? 'schedule.dragToReorderHint' : 'schedule.noTableToSwitch')}</Text>
        )}
      </View>
      <ReorderList
        items={tables}
        rowHeight={rowHeight}
        // Half a row shows that there are more.
        maxHeight={rowHeight * 5.5}
        onReorder={reorderTables}
        renderItem={(table, moveControl) => {
          const isShown = table.id === shownId;
          const name = nameAmong(tables, table.id) ?? table.tableName;
          return (
            <View style={[styles.row, isShown && styles.shownRow]}>
              <Pressable
                {...moveControl}
                label={name}
                selected={isShown}
                style={styles.table}
                onPress={() => selectTable(table.id)}
                // A row that is held is being dragged.
                onLongPress={() => {}}
                delayLongPress={250}
              >
                <Icon
                  name={isShown ? 'checkmark' : 'reorder-two-outline'}
                  size={20}
                  color={isShown ? 'brand' : 'textHint'}
                />
                <View style={styles.names}>
                  <Text variant="label" numberOfLines={1} style={isShown && styles.shownName}>
                    {table.tableName}
                  </Text>
                  {!!table.semester && sharesName(tables, table) && (
                    <Text variant="caption" numberOfLines={1}>
                      {table.semester}
                    </Text>
                  )}
                </View>
                {table.isDefault && (
                  <Text variant="caption" maxFontSizeMultiplier={1.3} style={styles.tag}>
                    {t('schedule.defaultTableTag')}
                  </Text>
                )}
              </Pressable>
              <Pressable
                label={`${t('schedule.settingsThisTable')}: ${name}`}
                style={styles.action}
                onPress={() => openTableSettings(table)}
              >
                <Icon name="settings-outline" size={20} color="textSecondary" />
              </Pressable>
              <Pressable
                label={`${t('common.delete')}: ${name}`}
                style={styles.action}
                onPress={() => deleteTable(table)}
              >
                <Icon name="trash-outline" size={20} color="danger" />
              </Pressable>
            </View>
          );
        }}
      />
      <Button icon="add" title={t('schedule.createNewTable')} busy={isCreating} onPress={createTable} style={styles.create} />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  content: { padding: 8, gap: 8 },
  head: { gap: 2, paddingHorizontal: 8, paddingTop: 8 },
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', borderRadius: 10, backgroundColor: theme.card },
  shownRow: { backgroundColor: theme.brandSoft },
  table: { flex: 1, height: '100%', flexDirection: 'row', alignItems: 'center', gap: 10, paddingLeft: 10 },
  names: { flexShrink: 1 },
  shownName: { color: theme.brandText, fontWeight: '600' },
  /** Whole beside a long name. */
  tag: {
    flexShrink: 0,
    color: theme.brandText,
    backgroundColor: theme.brandSoft,
    paddingHorizontal: 6,
    borderRadius: 6,
    overflow: 'hidden',
  },
  action: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  create: { marginTop: 4 },
}));
