import { useDeferredValue } from 'react';
import { View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { moveByMonths } from '@/utils/home/calendar';
import { getChosenDay, home, useHome } from '@/utils/home/home';
import { currentTable, useCurrentTable } from '@/utils/timetable/current-table';
import { addDays, parseLocalDateString, toDateText } from '@/utils/timetable/weeks';
import { HomeCalendar } from './calendar';
import { useSpokenDates } from './date-names';
import { DayClasses } from './day-classes';
import { SectionTitle } from './section-title';
import { useModuleTables } from './use-module-tables';

const pickDay = (date: Date) => home.set({ picked: { day: toDateText(date), on: currentTable.get().today } });

const getDay = () => getChosenDay(home.get(), currentTable.get().today);

const turnWeek = (weeks: -1 | 1) => pickDay(addDays(parseLocalDateString(getDay())!, weeks * 7));

const turnMonth = (months: -1 | 1) => pickDay(moveByMonths(parseLocalDateString(getDay())!, months));

/** A small calendar and the classes of the day that is chosen on it. */
export function TimelineModule() {
  const today = useCurrentTable((current) => current.today);
  const isOpen = useHome((state) => state.isMonthOpen);
  const { tables, gap } = useModuleTables('timeline');
  const day = useHome((state) => getChosenDay(state, today));
  // The calendar follows the finger at once, what stands around it a frame later.
  const laterDay = useDeferredValue(day);
  return (
    <View>
      <MonthTitle month={laterDay.slice(0, 7)} isOpen={isOpen} />
      <HomeCalendar day={day} today={today} tables={tables} isOpen={isOpen} onPick={pickDay} onTurn={turnWeek} />
      <DayClasses day={laterDay} tables={tables} gap={gap} />
    </View>
  );
}

/** Of "2025-09", with the ways to the months around it. */
function MonthTitle({ month, isOpen }: { month: string; isOpen: boolean }) {
  const { t, translations } = useLanguage();
  const styles = useStyles();
  const date = parseLocalDateString(`${month}-01`)!;
  const speakDate = useSpokenDates();

  const turn = (months: -1 | 1) => (
    <Pressable
      label={speakDate(moveByMonths(date, months), 'month')}
      onPress={() => turnMonth(months)}
      style={[styles.turn, months > 0 && styles.last]}
    >
      <Icon name={months > 0 ? 'chevron-forward' : 'chevron-back'} size={20} color="textSecondary" />
    </Pressable>
  );
  return (
    <SectionTitle title={t('home.moduleMeta.timeline.title')}>
      {turn(-1)}
      <Pressable
        label={speakDate(date, 'month')}
        expanded={isOpen}
        onPress={() => home.set({ isMonthOpen: !isOpen })}
        style={styles.month}
      >
        <Text style={styles.monthText}>{translations.schedule.monthNames[date.getMonth()]}</Text>
        <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={16} color="textSecondary" />
      </Pressable>
      {turn(1)}
    </SectionTitle>
  );
}

const useStyles = makeStyles(() => ({
  turn: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  /** The sign ends with the cards below. */
  last: { marginRight: -14 },
  month: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44 },
  monthText: { fontSize: 15, lineHeight: 20, fontWeight: '600' },
}));
