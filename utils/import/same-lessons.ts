import type { FullSchedule } from '@/api/schedule';
import { DEFAULT_COURSE_COLOR } from '@/utils/timetable/defaults';
import { getId, getReferencedId } from '@/utils/timetable/rows';
import { courseKey, coursesOf, meetingKey, meetingsOf, type ImportCourse, type ImportCourseSchedule, type StandardImport } from './standard-import';

/** Whether a table on the server holds this import and nothing else: nothing that its student would miss. */
export function holdsExactly({ courses, schedules, adjustments }: FullSchedule, timetable: StandardImport): boolean {
  if (adjustments?.length) return false;
  const inTable = courses.map((course) => ({
    course,
    meetings: schedules.filter(({ courseId }) => getReferencedId(courseId) === getId(course)),
  }));
  const inImport = coursesOf(timetable).map((course) => ({
    course,
    meetings: meetingsOf(timetable).filter((one) => meetingKey(one) === courseKey(course)),
  }));
  return textOf(inTable) === textOf(inImport);
}

interface Lesson {
  course: Pick<ImportCourse, 'courseName' | 'name' | 'color' | 'teacher' | 'note'>;
  meetings: Partial<Omit<ImportCourseSchedule, 'id' | 'courseId'>>[];
}

const textOf = (lessons: Lesson[]) => JSON.stringify(lessons.map(lineOf).sort());

function lineOf({ course, meetings }: Lesson): string {
  const { courseName, name, color, teacher, note } = course;
  const times = meetings.map((one) => {
    const texts = [one.room, one.teacher, one.startTime, one.endTime].map((text) => text || '');
    return [one.day, one.startNode, one.step, one.startWeek, one.endWeek, one.type, ...texts].join('\n');
  });
  return JSON.stringify([courseName || name, color || DEFAULT_COURSE_COLOR, teacher || '', note || '', times.sort()]);
}
