import { useState } from 'react';
import { View } from 'react-native';
import { Screen } from '@/ui/controls/screen';
import { useLanguage } from '@/ui/providers/language';
import { Alert, toastInfo } from '@/utils/dialogs';
import {
  buildCurrentTimeNodes,
  DAY_PERIODS,
  findProblem,
  toTimeTableSettings,
  type PeriodTimes,
} from '@/utils/editing/period-times';
import { isChanged, useLeaveQuestion } from '@/utils/shell/leave-question';
import { useLeftForm } from '@/utils/shell/left-forms';
import { stored } from '@/utils/storage/stored';
import { useSaving } from '../use-saving';
import { Lessons } from './lessons';
import { DurationRows, Mode, Starts } from './rule';
import { SchoolTimes } from './school-times';
import { useProblemText } from './use-problem-text';

interface PeriodTimesFormProps {
  /** Absent when the phone knows of no table at all. */
  tableId: string | null;
  loaded: PeriodTimes;
}

/** The class periods of a table: by a few figures, one by one, or as the school has them. */
export function PeriodTimesForm({ tableId, loaded }: PeriodTimesFormProps) {
  const { t } = useLanguage();
  const { typed, reopen } = useLeftForm<PeriodTimes>();
  const [times, setTimes] = useState(typed ?? loaded);
  const describe = useProblemText();
  const { saving, save } = useSaving('schedule.settings.timeTableUpdated', () => reopen(times));
  useLeaveQuestion(!saving && isChanged(loaded, times), saveTimes);

  function change(next: PeriodTimes) {
    // A lesson with times of its own may end too early until its end is chosen, too.
    const isUnfinished = next.customDurationMode && findProblem(next)?.at === 'length';
    const problem = describe(next);
    if (problem && !isUnfinished) toastInfo(problem);
    else setTimes(next);
  }

  function saveTimes() {
    // Without any, a timetable falls back to the usual ones.
    const isEmpty = buildCurrentTimeNodes(times).length === 0;
    const problem = isEmpty ? t('schedule.settings.dayWithoutLessons') : describe(times);
    if (problem) return toastInfo(problem);
    if (!tableId) return Alert.alert(t('common.warning'), t('partner.tableIdLostWarning'));
    void save(tableId, async () => {
      const settings = toTimeTableSettings(times);
      await stored.periodTimes(tableId).set(settings);
      return settings;
    });
  }

  const parts = { times, change };
  return (
    <Screen
      soft
      title={times.timeTableName || t('schedule.settings.timeSettingsTitle')}
      save={{
        title: t(saving ? 'schedule.settings.loading' : 'schedule.settings.saveAndUse'),
        saving,
        onPress: saveTimes,
      }}
      contentStyle={{ gap: 24 }}
    >
      <SchoolTimes {...parts} tableId={tableId} />
      <Starts {...parts} />
      <View style={group}>
        <Mode {...parts} />
        {!times.customDurationMode && <DurationRows {...parts} />}
      </View>
      <View style={group}>
        {DAY_PERIODS.map((period, place) => (
          <Lessons
            key={period}
            {...parts}
            period={period}
            before={DAY_PERIODS.slice(0, place).reduce((sum, earlier) => sum + times.lessons[earlier].length, 0)}
          />
        ))}
      </View>
    </Screen>
  );
}

/** Cards that belong together stand closer. */
const group = { gap: 12 };
