import { TableDetailsSection } from '@/ui/timetable/table-details';
import { changeFields, chooseCurrentWeek, pickStartDate } from '@/utils/import/preview';
import { chooseFirstDay } from '@/utils/timetable/table-details';
import type { CardProps } from './card';

/** The name and the calendar that the table will have. */
export const BasicSettings = ({ preview, change }: CardProps) => (
  <TableDetailsSection
    fields={preview.fields}
    hasHints
    onChange={(changes) => change((before) => changeFields(before, changes))}
    onPickStart={(date) => change((before) => pickStartDate(before, date))}
    onChooseWeek={(week) => change((before) => chooseCurrentWeek(before, week, new Date()))}
    onChooseFirstDay={(day) => change((before) => chooseFirstDay(before, day))}
  />
);
