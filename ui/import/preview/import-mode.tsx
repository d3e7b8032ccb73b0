import { useEffect, useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { ChoiceRow } from '@/ui/controls/choice-row';
import { Section, ValueRow } from '@/ui/controls/form';
import { Pressable } from '@/ui/controls/pressable';
import type { ScreenLoad } from '@/ui/controls/screen';
import { Sheet } from '@/ui/controls/sheet';
import { SheetButtons } from '@/ui/controls/sheet-buttons';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { Alert } from '@/utils/dialogs';
import { loadTarget, type loadOwnTables } from '@/utils/import/own-tables';
import { beginOverwriting, overwriteLoaded, stopOverwriting } from '@/utils/import/preview';
import { triggerPickerSelectionFeedback } from '@/utils/shell/picker-feedback';
import { createRuns } from '@/utils/shell/runs';
import { tellFailure } from '@/utils/shell/tell-failure';
import { getMaxWeek, getStatusWeek, useCurrentTable } from '@/utils/timetable/current-table';
import { detailOf, nameAmong } from '@/utils/timetable/table-list';
import type { CardProps } from './card';

interface ImportModeProps extends CardProps {
  own: ScreenLoad & {
    data?: Awaited<ReturnType<typeof loadOwnTables>>;
  };
  /** What came from another app only becomes a new table. */
  mayOverwrite: boolean;
}

/** A new table, or one whose courses make way. */
export function ImportMode({ preview, change, own, mayOverwrite }: ImportModeProps) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  /** Nothing reminds of a term that is over, and nobody should overwrite it for the new one. */
  const goesOnReminding = useCurrentTable(
    (current) => current.courses.length > 0 && getStatusWeek(current) <= getMaxWeek(current),
  );
  const [runs] = useState(createRuns);
  useEffect(() => runs.stop, [runs]);
  /** The last table chosen to be overwritten. */
  const [chosenId, setChosenId] = useState<string>();
  /** The row marked in the open list of tables. */
  const [marked, mark] = useState<string>();

  const { target } = preview;
  const isBusy = target?.at === 'loading';
  const tables = own.data?.tables ?? [];

  async function load(id: string) {
    const run = runs.start();
    setChosenId(id);
    change((before) => beginOverwriting(before, id));
    try {
      const table = await run.still(loadTarget(id));
      change((before) => overwriteLoaded(before, id, table, new Date()));
    } catch (error) {
      change((before) => ({ ...before, target: { at: 'failed', id } }));
      tell(error);
    }
  }

  const tell = (error: unknown) =>
    tellFailure(error, {
      title: t('schedule.import.overwriteTargetLoadFailed'),
      otherwise: t('common.retryLater'),
    });

  function overwrite() {
    const id = chosenId ?? own.data?.shownId ?? tables.at(0)?.id;
    if (id) return load(id);
    if (own.error) {
      tell(own.error);
      return own.reload();
    }
    Alert.alert(t('schedule.import.noOverwriteTargetTitle'), t('schedule.import.noOverwriteTargetMessage'));
  }

  function createNew() {
    runs.stop();
    change(stopOverwriting);
  }

  const mode = (title: string, isChosen: boolean, isDisabled: boolean, choose: () => void) => (
    <Pressable
      label={title}
      role="radio"
      checked={isChosen}
      disabled={isDisabled}
      onPress={isChosen ? undefined : choose}
      style={[styles.mode, isChosen && styles.chosen, isDisabled && !isChosen && styles.disabled]}
    >
      <Text variant="label" style={[styles.modeTitle, isChosen && styles.chosenTitle]}>
        {title}
      </Text>
    </Pressable>
  );

  return (
    <Section title={t('schedule.import.importModeTitle')}>
      <View style={styles.top}>
        {mayOverwrite && (
          <View style={styles.modes} role="radiogroup">
            {mode(t('schedule.import.createImportMode'), !target, isBusy, createNew)}
            {mode(t('schedule.import.overwriteImportMode'), !!target, isBusy || own.loading, overwrite)}
          </View>
        )}
        <Text variant="secondary">
          {t(target ? 'schedule.import.overwriteImportModeDesc' : 'schedule.import.createImportModeDesc')}
        </Text>
        {mayOverwrite && !target && goesOnReminding && (
          <Text variant="secondary">
            {t('schedule.import.createImportModeHint', { mode: t('schedule.import.overwriteImportMode') })}
          </Text>
        )}
      </View>
      {target && (
        <ValueRow
          label={t('schedule.import.overwriteTarget')}
          value={nameAmong(tables, target.id) ?? '-'}
          disabled={isBusy}
          onPress={() => mark(target.id)}
        >
          {isBusy && <ActivityIndicator size="small" color={theme.brand} />}
        </ValueRow>
      )}
      <Sheet
        visible={marked !== undefined}
        title={t('schedule.import.overwriteTargetPickerTitle')}
        onClose={() => mark(undefined)}
        footer={
          <SheetButtons
            onCancel={() => mark(undefined)}
            onConfirm={() => {
              mark(undefined);
              if (marked && (marked !== target?.id || target.at !== 'loaded')) void load(marked);
            }}
          />
        }
      >
        {tables.map((table) => (
          <ChoiceRow
            key={table.id}
            title={table.tableName}
            detail={detailOf(table) || undefined}
            selected={table.id === marked}
            onPress={() => {
              mark(table.id);
              triggerPickerSelectionFeedback();
            }}
          />
        ))}
      </Sheet>
    </Section>
  );
}

const useStyles = makeStyles((theme) => ({
  top: { padding: 16, gap: 12 },
  modes: { flexDirection: 'row', gap: 4, padding: 4, borderRadius: 12, backgroundColor: theme.fill },
  mode: {
    flex: 1,
    minHeight: 44,
    paddingHorizontal: 8,
    paddingVertical: 6,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
  },
  chosen: { backgroundColor: theme.card },
  disabled: { opacity: 0.5 },
  modeTitle: { textAlign: 'center', color: theme.textSecondary },
  chosenTitle: { color: theme.brandText, fontWeight: '600' },
}));
