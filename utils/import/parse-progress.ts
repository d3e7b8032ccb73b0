import { translate } from '@/i18n/lookup';
import type { StreamEventCallback } from '@/utils/http/stream';

/** A course that the server has just recognised. */
export interface StreamCourse {
  courseName: string;
  teacher?: string;
  room?: string;
}

/** What the student sees while the server reads a timetable. */
export interface ParseProgress {
  progressTitle: string;
  courses: StreamCourse[];
}

export const beginProgress = (): ParseProgress => ({
  progressTitle: translate('schedule.import.parsingStart'),
  courses: [],
});

/** Turns the events of a running parse into what the student sees. */
export function followParse(show: (progress: ParseProgress) => void): StreamEventCallback {
  let courses: StreamCourse[] = [];
  return (event, data) => {
    if (event === 'start') return show(beginProgress());
    if (event === 'partial_result') courses = readCourses(data);
    else if (event !== 'progress') return;
    const count = courses.length > 0 ? ` (${courses.length})` : '';
    show({ progressTitle: translate('schedule.import.parsingProgress') + count, courses });
  };
}

/** Each time the server tells the whole list so far. */
const readCourses = (data: unknown): StreamCourse[] =>
  ((data as { courses?: StreamCourse[] } | null)?.courses ?? []).map(({ courseName, teacher, room }) => ({
    courseName,
    teacher,
    room,
  }));
