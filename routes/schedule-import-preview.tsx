import { router, useNavigation, useRoute } from 'expo-router';
import { useEffect, useState } from 'react';
import { FlatList, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '@/ui/controls/button';
import { Screen } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { BasicSettings } from '@/ui/import/preview/basic-settings';
import { CoursePreviewRow } from '@/ui/import/preview/course-preview-row';
import { EmptyPeriods } from '@/ui/import/preview/empty-periods';
import { ImportMode } from '@/ui/import/preview/import-mode';
import { SchoolTimes } from '@/ui/import/preview/school-times';
import { useSaving } from '@/ui/import/preview/use-saving';
import { useWeekQuestion } from '@/ui/import/preview/week-question';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { createOnce, type Once } from '@/utils/http/lost-answer';
import { loadOwnTables } from '@/utils/import/own-tables';
import { openPreview, settleImport, type Preview } from '@/utils/import/preview';
import {
  clearScheduleImportPreviewPayload,
  getScheduleImportPreviewPayload,
  type ImportPreviewPayload,
} from '@/utils/import/preview-payload';
import { saveImport } from '@/utils/import/save-import';
import { withSchoolTimes } from '@/utils/import/school-times';
import { coursesOf, meetingsOf } from '@/utils/import/standard-import';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useLoad } from '@/utils/shell/use-load';

/** Every import ends here: the student settles name, term and periods, and saves. */
export default function ScheduleImportPreviewScreen() {
  const { typed, reopen } = useLeftForm<LeftPreview>();
  const [payload] = useState(() => typed?.payload ?? getScheduleImportPreviewPayload());

  // Effects also end and begin again on a screen that stays, so only its removal empties the slot.
  const navigation = useNavigation();
  const { key } = useRoute();
  useEffect(
    () => () => {
      const isRemoved = !navigation.getState()?.routes.some((route) => route.key === key);
      if (isRemoved) clearScheduleImportPreviewPayload();
    },
    [navigation, key],
  );

  // After a restart there is nothing to preview any more.
  useEffect(() => {
    if (payload) return;
    if (router.canGoBack()) router.back();
    else router.replace('/(tabs)');
  }, [payload]);

  return payload && <ImportPreview payload={payload} typed={typed} reopen={reopen} />;
}

interface LeftPreview {
  payload: ImportPreviewPayload;
  preview: Preview;
  once: Once;
}

interface ImportPreviewProps {
  payload: ImportPreviewPayload;
  /** What the student had settled before a save failed behind them. */
  typed: LeftPreview | undefined;
  reopen: (left: LeftPreview) => void;
}

function ImportPreview({ payload, typed, reopen }: ImportPreviewProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const [preview, change] = useState(() => typed?.preview ?? openPreview(payload));
  const [once] = useState(() => typed?.once ?? createOnce());
  const { saveType = 'parse' } = payload;
  const own = useLoad(loadOwnTables, [], { needsAccount: true });
  const { askWeek, question } = useWeekQuestion();
  const { isSaving, handleSave } = useSaving({
    preview,
    change,
    save: async (settled) => saveImport(await withSchoolTimes(settled), saveType, once),
    tables: own.data?.tables,
    askWeek,
    reopen: (settled) => reopen({ payload, preview: settled, once }),
  });
  const { timetable } = settleImport(preview);
  const courses = coursesOf(timetable);
  const meetings = meetingsOf(timetable);

  return (
    <Screen
      soft
      title={t('schedule.import.previewTitle')}
      scroll={false}
      still={isSaving}
      headerRight={() => (
        <Button
          title={t(isSaving ? 'schedule.settings.loading' : 'common.save')}
          size="small"
          busy={isSaving}
          disabled={preview.target?.at === 'loading'}
          onPress={handleSave}
        />
      )}
    >
      <FlatList
        data={courses}
        keyExtractor={(_, place) => String(place)}
        initialNumToRender={12}
        maxToRenderPerBatch={12}
        windowSize={5}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 24 }]}
        ListHeaderComponent={
          <View style={styles.form}>
            <ImportMode preview={preview} change={change} own={own} mayOverwrite={saveType === 'parse'} />
            <BasicSettings preview={preview} change={change} />
            <EmptyPeriods preview={preview} change={change} payload={payload} />
            <SchoolTimes preview={preview} change={change} />
            {courses.length > 0 && (
              <Text variant="label" role="heading" style={styles.count}>
                {t('schedule.import.courseCount', { count: courses.length })}
              </Text>
            )}
          </View>
        }
        renderItem={({ item, index }) => (
          <CoursePreviewRow
            course={item}
            meetings={meetings}
            first={index === 0}
            last={index === courses.length - 1}
          />
        )}
      />
      {question}
    </Screen>
  );
}

const useStyles = makeStyles((theme) => ({
  content: { padding: 16, width: '100%', maxWidth: 720, alignSelf: 'center' },
  form: { gap: 24, paddingBottom: 8 },
  count: { paddingHorizontal: 4, color: theme.textSecondary },
}));
