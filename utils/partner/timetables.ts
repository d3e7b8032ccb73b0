import { partnerApi } from '@/api/partner';
import { scheduleApi, type FullSchedule } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { RequestError } from '@/utils/http/request';
import { saved } from '@/utils/http/saved';
import { chooseTimeNodes, resolveTimeNodes, toTableMeta, type TableMeta } from '@/utils/schedule-storage';
import { convertCoursesData, type DisplayCourse } from '@/utils/timetable/courses';
import { DEFAULT_TIME_SLOTS } from '@/utils/timetable/defaults';
import { parseTimeNodesToSlots, type TimeSlot } from '@/utils/timetable/periods';
import { getId, toCourseEntries } from '@/utils/timetable/rows';
import { untilAllIsSent } from '@/utils/timetable/unsent';

/** What one of the two studies, week by week; classes moved to another day stand where they usually are. */
export interface Timetable {
  table: Partial<TableMeta>;
  courses: readonly DisplayCourse[];
  timeSlots: readonly TimeSlot[];
}

/** Of a student who has none. */
export const NO_TIMETABLE: Timetable = { table: {}, courses: [], timeSlots: DEFAULT_TIME_SLOTS };

async function readTimetable({ table, courses, schedules, config }: Omit<FullSchedule, 'adjustments'>, isOwn: boolean): Promise<Timetable> {
  const meta = toTableMeta(table);
  const entries = toCourseEntries({ courses, schedules }, meta);
  const timeNodes = isOwn ? await resolveTimeNodes(config?.timeNodes) : chooseTimeNodes(config?.timeNodes);
  return {
    table: isOwn ? meta : toTableMeta({ ...table, ...config }),
    courses: convertCoursesData(entries),
    timeSlots: parseTimeNodesToSlots(timeNodes, entries),
  };
}

const nothingSaid = () => new RequestError(translate('server.request.serverErrorRetry'));

/** The default one, whichever is open in the Schedule tab. */
export async function loadOwnTimetable(): Promise<Timetable> {
  await untilAllIsSent();
  const tableId = getId(await scheduleApi.getOrCreateDefaultTable());
  const { data } = await saved(scheduleApi.getFullSchedule(tableId));
  if (!data?.table) throw nothingSaid();
  return readTimetable(data, true);
}

export async function loadPartnerTimetable(): Promise<Timetable> {
  const { data } = await saved(partnerApi.getPartnerSchedule());
  if (!data) throw nothingSaid();
  const { table, courses = [], schedules = [], config } = data;
  return table ? readTimetable({ table, courses, schedules, config }, false) : NO_TIMETABLE;
}
