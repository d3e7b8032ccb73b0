import { useWindowDimensions, View } from 'react-native';
import { hasShortWords, joinList } from '@/i18n/writing';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { ReorderList, type MoveControl } from '@/ui/controls/reorder-list';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { changeLayout, changeSources, home, resetHome, toggleModule, useHome } from '@/utils/home/home';
import type { HomeModule } from '@/utils/home/modules';
import { CURRENT_TABLE_SOURCE_ID, SOURCE_LISTS, toggleSource, type SourcedModule } from '@/utils/home/sources';
import { currentTable, useCurrentTable } from '@/utils/timetable/current-table';
import { nameAmong } from '@/utils/timetable/table-list';
import { getCardStyle } from './card';
import { HOME_MODULE_META } from './modules';
import { useSourceIds, useSourceName } from './use-module-tables';

const CHIP_HEIGHT = 44;
const CHIP_GAP = 6;

/** Which modules Home shows in which order, and which tables two of them show. */
export function EditorPanel() {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  // "Chronologie" needs more room than "时间线".
  const share = hasShortWords(currentLanguage) ? 47 : 50;
  const { width, fontScale } = useWindowDimensions();
  // Large letters need the whole width.
  const isNarrow = width < 340 * fontScale;
  const layout = useHome((state) => state.layout);
  const rowHeight = CHIP_HEIGHT * fontScale + CHIP_GAP;
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text variant="heading" role="heading" style={styles.title}>
          {t('home.moduleManagement')}
        </Text>
        <Pressable label={t('home.resetToDefault')} onPress={resetHome} style={styles.reset}>
          <Text variant="label" style={styles.resetText}>
            {t('home.resetToDefault')}
          </Text>
        </Pressable>
      </View>
      <View style={isNarrow ? styles.rows : styles.columns}>
        <View style={[styles.modules, !isNarrow && { flex: share }]}>
          <Text style={styles.hint}>{t('home.editorHint')}</Text>
          <ReorderList
            items={layout}
            rowHeight={rowHeight}
            maxHeight={rowHeight * layout.length}
            gap={CHIP_GAP}
            onReorder={changeLayout}
            renderItem={(module, moveControl) => <ModuleChip module={module} moveControl={moveControl} />}
          />
        </View>
        {!isNarrow && <View style={styles.divider} />}
        <View style={[styles.sources, !isNarrow && { flex: 100 - share }]}>
          <Text style={styles.hint}>{t('home.sourceSettingHint')}</Text>
          <SourceGroup module="todaySchedule" />
          <SourceGroup module="timeline" />
        </View>
      </View>
    </View>
  );
}

function ModuleChip({ module: { id, enabled }, moveControl }: { module: HomeModule; moveControl: MoveControl }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const title = t(HOME_MODULE_META[id].title);
  return (
    <Pressable
      {...moveControl}
      label={title}
      role="checkbox"
      checked={enabled}
      onPress={() => toggleModule(id)}
      // A chip that is held is being dragged.
      onLongPress={() => {}}
      delayLongPress={250}
      pressedOpacity={1}
      style={[styles.chip, styles.moduleChip, enabled && styles.chosenChip]}
    >
      <Icon name={enabled ? 'checkmark-circle' : 'add-circle-outline'} size={17} color={enabled ? 'brand' : 'textSecondary'} />
      <Text variant="label" style={[styles.chipText, styles.moduleText, enabled && styles.chosenText]}>
        {title}
      </Text>
      <Icon name="reorder-three-outline" size={16} color="textSecondary" />
    </Pressable>
  );
}

/** The tables of the account, those that a module shows marked. */
function SourceGroup({ module }: { module: SourcedModule }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const chosen = useSourceIds(module);
  const getSourceName = useSourceName();
  const currentTableId = useCurrentTable((current) => current.tableId);
  const tableList = useHome((state) => state.tableList);
  const getName = (id: string) => nameAmong(tableList, id) ?? getSourceName(id);
  const ids = [CURRENT_TABLE_SOURCE_ID, ...tableList.map(({ id }) => id).filter((id) => id !== currentTableId)];

  function toggle(id: string) {
    const { sources } = home.get();
    const list = SOURCE_LISTS[module];
    changeSources({ ...sources, [list]: toggleSource(sources[list], id, currentTable.get().tableId) });
  }
  return (
    <View style={styles.group}>
      <Text variant="label" role="heading" style={styles.groupTitle}>
        {t(module === 'timeline' ? 'home.timelineSource' : 'home.todaySource')}
      </Text>
      <Text style={styles.hint}>{joinList(chosen.map(getName), currentLanguage)}</Text>
      <View style={styles.chips}>
        {ids.map((id) => {
          const isChosen = chosen.includes(id);
          return (
            <Pressable
              key={id}
              label={getName(id)}
              role="checkbox"
              checked={isChosen}
              hitSlop={4}
              onPress={() => toggle(id)}
              style={[styles.chip, styles.sourceChip, isChosen && styles.chosenChip]}
            >
              <Text style={[styles.chipText, styles.sourceText, isChosen && styles.chosenText]}>{getName(id)}</Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme, isDark) => ({
  card: { ...getCardStyle(theme, isDark), paddingHorizontal: 16, paddingTop: 4, paddingBottom: 16 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  title: { flex: 1 },
  reset: { minHeight: 44, justifyContent: 'center' },
  resetText: { color: theme.brandText },
  rows: { gap: 16 },
  columns: { flexDirection: 'row', gap: 12 },
  modules: { gap: 10 },
  divider: { width: 1, backgroundColor: theme.separator },
  sources: { gap: 12 },
  hint: { fontSize: 12, lineHeight: 16, color: theme.textSecondary },
  chip: { borderRadius: 12, backgroundColor: theme.fill },
  chosenChip: { backgroundColor: theme.brandSoft },
  chipText: { color: theme.textSecondary },
  chosenText: { color: theme.brandText, fontWeight: '600' },
  moduleChip: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 9 },
  moduleText: { flex: 1, fontSize: 14, lineHeight: 18 },
  group: { gap: 2 },
  groupTitle: { fontSize: 14, fontWeight: '600' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 6 },
  sourceChip: { minHeight: 36, justifyContent: 'center', paddingHorizontal: 8, paddingVertical: 6, maxWidth: '100%' },
  sourceText: { fontSize: 13, lineHeight: 18 },
}));
