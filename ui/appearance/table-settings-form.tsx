import { router } from 'expo-router';
import { useRef } from 'react';
import { View, type LayoutChangeEvent, type ScrollView } from 'react-native';
import { Section, ValueRow } from '@/ui/controls/form';
import { Screen } from '@/ui/controls/screen';
import { TimeRow } from '@/ui/controls/time-row';
import { DisplayColorRow, VisibilityRows } from '@/ui/editing/display/rows';
import { useLanguage } from '@/ui/providers/language';
import { TableDetailsSection } from '@/ui/timetable/table-details';
import type { TableSettings } from '@/utils/appearance/table-settings';
import { EntryRow } from './entry-row';
import { NoteSection } from './note-section';
import { SkinSubmission } from './skin-submission';
import { StyleSection } from './style-section';
import { SWATCHES } from './swatches';
import { Uploading } from './uploading';
import { useTableSettings } from './use-table-settings';

interface TableSettingsFormProps {
  loaded: TableSettings;
  /** Shows how the timetable looks first. */
  startsWithStyle: boolean;
}

export function TableSettingsForm({ loaded, startsWithStyle }: TableSettingsFormProps) {
  const { t } = useLanguage();
  const settings = useTableSettings(loaded);
  const { look, changeLook } = settings;
  const page = useRef<ScrollView>(null);
  const hasScrolled = useRef(!startsWithStyle);

  function scrollToStyle({ nativeEvent: { layout } }: LayoutChangeEvent) {
    if (hasScrolled.current) return;
    hasScrolled.current = true;
    requestAnimationFrame(() => page.current?.scrollTo({ y: Math.max(0, layout.y - 12), animated: true }));
  }

  return (
    <Screen
      soft
      title={t('schedule.settingsTitle')}
      save={{ title: t('common.save'), saving: settings.saving, onPress: settings.save }}
      scrollRef={page}
      contentStyle={{ gap: 24 }}
    >
      <TableDetailsSection
        fields={settings.fields}
        onChange={settings.changeDetails}
        onPickStart={settings.pickStart}
        onChooseWeek={settings.chooseWeek}
        onChooseFirstDay={settings.chooseFirstDay}
      />
      <Section title={t('schedule.settings.timeSettings')}>
        <ValueRow
          label={t('schedule.settings.timeSettingsDesc')}
          onPress={() => router.push({ pathname: '/time-settings', params: { tableId: loaded.tableId } })}
        />
      </Section>
      <Section>
        <EntryRow
          icon="color-palette"
          color="#1677ff"
          title={t('schedule.skinStore.title')}
          description={t('schedule.skinStore.entryDescription')}
          onPress={() => router.push({ pathname: '/skin-store', params: { tableId: loaded.tableId } })}
        />
        <SkinSubmission look={look} upload={settings.upload} />
      </Section>
      <Section
        title={t('schedule.settings.displaySettings')}
        hint={t('schedule.settings.displaySettingsPreviewHint')}
        action={{ title: t('schedule.resetToDefault'), destructive: true, onPress: settings.reset }}
      >
        <VisibilityRows
          value={look}
          onChange={changeLook}
          dashedLineColor={
            <DisplayColorRow
              label={t('schedule.settings.tableDashedLineColor')}
              value={look.tableDashedLineColor}
              name="tableDashedLineColor"
              swatches={SWATCHES}
              onChange={changeLook}
            />
          }
          morningStudyTimes={
            <>
              <TimeRow
                label={t('schedule.settings.morningStudyStartTime')}
                value={look.morningStudyStartTime}
                onChange={(morningStudyStartTime) => changeLook({ morningStudyStartTime })}
              />
              <TimeRow
                label={t('schedule.settings.morningStudyEndTime')}
                value={look.morningStudyEndTime}
                onChange={(morningStudyEndTime) => changeLook({ morningStudyEndTime })}
              />
            </>
          }
        />
      </Section>
      <NoteSection look={look} onChange={changeLook} />
      <View onLayout={scrollToStyle}>
        <StyleSection look={look} onChange={changeLook} onChangeBackground={settings.changeBackground} />
      </View>
      <Uploading visible={settings.uploading} />
    </Screen>
  );
}
