import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { hasCalendars } from '@/modules/device-calendar';
import { Button } from '@/ui/controls/button';
import { Section, SwitchRow, TextRow, WheelRow } from '@/ui/controls/form';
import { HintCard } from '@/ui/controls/hint-card';
import { Screen } from '@/ui/controls/screen';
import { useCalendarExport } from '@/ui/editing/use-calendar-export';
import { useLanguage } from '@/ui/providers/language';

const REMIND_MINUTE_OPTIONS = [0, 5, 10, 15, 30, 60, 120];

/** A timetable for any calendar program: with which reminders, and where to. */
export default function ExportCalendarConfigScreen() {
  const { t } = useLanguage();
  const { tableId = '', tableName = '' } = useLocalSearchParams<{ tableId?: string; tableName?: string }>();
  const { options, change, step, create, share, add, isAdding, startOver } = useCalendarExport(tableId, tableName);
  const minutes = REMIND_MINUTE_OPTIONS.map((value) => ({
    value,
    label: value ? t('schedule.exportConfigMinutes', { minutes: value }) : t('schedule.exportConfigAtStart'),
  }));

  if (!tableId) {
    return (
      <Screen soft title={t('schedule.exportConfigTitle')}>
        <HintCard picture="empty" text={t('schedule.exportNoTable')} />
      </Screen>
    );
  }
  return (
    <Screen soft title={t('schedule.exportConfigTitle')}>
      <Section>
        <TextRow
          label={t('schedule.exportConfigCalendarName')}
          placeholder={t('schedule.exportConfigCalendarNamePlaceholder')}
          value={options.calendarName}
          onChange={(calendarName) => change({ calendarName })}
        />
        <SwitchRow
          label={t('schedule.exportConfigRemind')}
          value={options.remind}
          onChange={(remind) => change({ remind })}
        />
        {options.remind && (
          <WheelRow
            label={t('schedule.exportConfigRemindBefore')}
            items={minutes}
            value={options.remindMinutes}
            onChange={(remindMinutes) => change({ remindMinutes })}
          />
        )}
        <SwitchRow
          label={t('schedule.exportConfigRemindSecond')}
          value={options.remindSecond}
          onChange={(remindSecond) => change({ remindSecond })}
        />
        {options.remindSecond && (
          <WheelRow
            label={t('schedule.exportConfigRemindSecondBefore')}
            items={minutes}
            value={options.remindSecondMinutes}
            onChange={(remindSecondMinutes) => change({ remindSecondMinutes })}
          />
        )}
      </Section>
      {step.at === 'done' ? (
        <>
          <View style={styles.buttons}>
            <Button title={t('schedule.exportActionSave')} onPress={() => share(step.file)} style={styles.button} />
            {hasCalendars && (
              <Button
                title={t('schedule.exportActionImport')}
                variant="secondary"
                busy={isAdding}
                onPress={() => add(step.file)}
                style={styles.button}
              />
            )}
          </View>
          <Button title={t('schedule.exportRegenerate')} variant="ghost" size="small" onPress={startOver} />
        </>
      ) : (
        <Button title={t('schedule.exportGenerate')} busy={step.at === 'creating'} onPress={create} />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 12, marginTop: 12 },
  button: { flex: 1 },
});
