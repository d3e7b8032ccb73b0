import { scheduleApi, type CourseSchedule } from '@/api/schedule';
import { translate } from '@/i18n/lookup';
import { RequestError, tokenManager } from '@/utils/http/request';
import { reaches, saved } from '@/utils/http/saved';
import { markTimetableChanged } from '@/utils/schedule-storage';
import { toAdjustmentFields, toRecordDraft } from '@/utils/timetable/adjustments';
import { replaceCourse } from '@/utils/timetable/course-changes';
import { currentTable } from '@/utils/timetable/current-table';
import { applyCourseChange, loadScheduleFromServer } from '@/utils/timetable/current-table-loading';
import { loadTimetable } from '@/utils/timetable/loading';
import { inMoveTurn } from '@/utils/timetable/moves';
import { getId, getReferencedId, toCourseEntries, withPlainDates } from '@/utils/timetable/rows';
import { showDays } from '@/utils/timetable/weekend';
import { getWeekInGrid } from '@/utils/timetable/weeks';
import { toRule, weeksOf, type CourseForm, type CourseFormSlot, type LoadedCourse } from './course-form';

const isSameTime = (one: CourseSchedule, rule: CourseSchedule) =>
  (['day', 'startNode', 'step', 'startWeek', 'endWeek', 'type'] as const).every((part) => one[part] === rule[part]);

export type CourseWriter = ReturnType<typeof createCourseWriter>;

/**
 * Writes one course, which takes several requests. It remembers what the server has confirmed, so that another try after a
 * failure goes on from there. Of `tried`, which was being saved when the app was closed, the server may have any part.
 */
export function createCourseWriter(home: string, loaded?: LoadedCourse, tried?: CourseForm) {
  let courseId = loaded?.courseId;
  /** The meetings on the server: their ids by their keys in the form. */
  const meetings = new Map(loaded?.form.timeSlots.map(({ key }) => [key, key]));
  /** Records that were sent without an answer. The server may have them. */
  let sentName = tried?.courseName;
  const sent = new Map(tried?.timeSlots.filter(({ key }) => !meetings.has(key)).map((slot) => [slot.key, toRule(slot)]));

  function forget() {
    courseId = undefined;
    meetings.clear();
    sent.clear();
  }

  const readTable = async () => (await saved(scheduleApi.getFullSchedule(home))).data;

  async function findLostCourse() {
    if (sentName === undefined) return undefined;
    const { courses, schedules } = await readTable();
    const name = sentName.trim();
    const isOther = (rule: CourseSchedule) => ![...sent.values()].some((one) => isSameTime(rule, one));
    const lost = courses.find(
      (course) =>
        course.courseName === name &&
        !schedules.some((rule) => getReferencedId(rule.courseId) === getId(course) && isOther(rule)),
    );
    return lost && getId(lost);
  }

  async function findLostMeeting(key: string) {
    const rule = sent.get(key);
    if (!rule) return undefined;
    const known = new Set(meetings.values());
    const lost = (await readTable()).schedules.find(
      (one) =>
        getReferencedId(one.courseId) === courseId &&
        !known.has(getId(one)) &&
        isSameTime(one, rule),
    );
    if (!lost) return undefined;
    meetings.set(key, getId(lost));
    return getId(lost);
  }

  async function writeCourse({ courseName, color, teacher, note }: CourseForm): Promise<string> {
    const fields = { courseName, color, teacher, note };
    courseId ??= await findLostCourse();
    if (courseId && (await reaches(scheduleApi.updateCourse(courseId, fields)))) return courseId;
    forget();
    sentName = courseName;
    const { data } = await saved(scheduleApi.addCourse({ tableId: home, ...fields, credit: 0 }));
    courseId = getId(data);
    if (!courseId) throw new RequestError(translate('schedule.editCourse.createCourseFailed'));
    sentName = undefined;
    return courseId;
  }

  async function writeMeeting(course: string, slot: CourseFormSlot) {
    const rule = toRule(slot);
    const id = meetings.get(slot.key) ?? (await findLostMeeting(slot.key));
    if (id && (await reaches(scheduleApi.updateSchedule(id, rule)))) return;
    sent.set(slot.key, rule);
    const { data } = await saved(scheduleApi.addSchedule({ tableId: home, courseId: course, ...rule }));
    if (!getId(data)) return;
    meetings.set(slot.key, getId(data));
    sent.delete(slot.key);
  }

  /**
   * A class that was moved to another day goes along when its week goes to another meeting at the same time: it would stand
   * there once more, or be lost with the meeting that is deleted.
   */
  async function passOnMovedClasses(slots: readonly CourseFormSlot[]) {
    const before = loaded?.form.timeSlots ?? [];
    const hasLostWeeks = before.some((meeting) => {
      const slot = slots.find(({ key }) => key === meeting.key);
      return !slot || weeksOf(meeting).some((week) => !weeksOf(slot).includes(week));
    });
    if (!hasLostWeeks) return;
    const { table, adjustments = [] } = await readTable();
    for (const record of adjustments) {
      const moved = toRecordDraft(withPlainDates(record), '');
      const source = [...slots, ...before].find(({ key }) => key === moved?.sourceScheduleId);
      if (!moved?.adjustmentId || !source) continue;
      const week = getWeekInGrid(moved.originalDate, table);
      const holders = slots.filter(
        (slot) => slot.day === source.day && slot.startNode === source.startNode && weeksOf(slot).includes(week),
      );
      const sourceScheduleId = holders.length > 0 && !holders.includes(source) && meetings.get(holders[0].key);
      if (!sourceScheduleId) continue;
      const fields = toAdjustmentFields({ ...moved, sourceScheduleId }, moved.targetDate);
      await reaches(scheduleApi.updateAdjustment(moved.adjustmentId, { tableId: home, ...fields }));
    }
  }

  async function removeMeeting(key: string) {
    const id = meetings.get(key) ?? (await findLostMeeting(key));
    if (id) await reaches(scheduleApi.deleteSchedule(id));
    meetings.delete(key);
    sent.delete(key);
  }

  async function removeAllBut(kept: readonly CourseFormSlot[]) {
    const gone = [...meetings.keys(), ...sent.keys()].filter((key) => !kept.some((slot) => slot.key === key));
    for (const key of new Set(gone)) await removeMeeting(key);
  }

  /** Another table than the shown one is brought up to date on this phone alone: the widgets don't show it. */
  async function refresh() {
    if (currentTable.get().tableId === home) return loadScheduleFromServer();
    if (await tokenManager.getToken()) await loadTimetable(home).catch(() => {});
  }

  /** A try that fails half way has changed the timetable, too. */
  async function refreshAfter(work: () => Promise<void>) {
    try {
      await inMoveTurn(work);
    } finally {
      await markTimetableChanged();
      void refresh();
    }
  }

  /** At once on this phone, whether or not the table can be loaded anew. */
  function show(course: string, schedules: CourseSchedule[], fields?: CourseForm) {
    const { table } = currentTable.get();
    const entries = toCourseEntries({ courses: [{ ...fields, _id: course }], schedules }, table);
    return applyCourseChange(home, replaceCourse(course, entries, table));
  }

  return {
    save: (tableId: string, form: CourseForm): Promise<void> =>
      refreshAfter(async () => {
        if (tableId !== home) {
          // A first try may have left a part of the course in the table chosen before.
          if (courseId) await reaches(scheduleApi.deleteCourse(courseId));
          forget();
          home = tableId;
        }
        const course = await writeCourse(form);
        for (const slot of form.timeSlots) await writeMeeting(course, slot);
        await passOnMovedClasses(form.timeSlots);
        await removeAllBut(form.timeSlots);
        await show(
          course,
          form.timeSlots.map((slot) => ({ ...toRule(slot), _id: meetings.get(slot.key), courseId: course })),
          form,
        );
        const before = loaded?.form.timeSlots.map(({ day }) => day) ?? [];
        void showDays(home, form.timeSlots.map(({ day }) => day).filter((day) => !before.includes(day)));
      }),

    /** Without meetings the course shows nowhere. */
    remove: (): Promise<void> =>
      refreshAfter(async () => {
        await removeAllBut([]);
        await show(courseId!, []);
      }),
  };
}
