import { View } from 'react-native';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { courseKey, meetingKey, type ImportCourse, type ImportCourseSchedule } from '@/utils/import/standard-import';
import { DEFAULT_COURSE_COLOR } from '@/utils/timetable/defaults';

interface CoursePreviewRowProps {
  course: ImportCourse;
  /** Of all courses; most sources tell only here where a course meets. */
  meetings: ImportCourseSchedule[];
  first: boolean;
  last: boolean;
}

export function CoursePreviewRow({ course, meetings, first, last }: CoursePreviewRowProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { courseName, name, teacher, location, room, color } = course;
  const own = meetings.filter((meeting) => meetingKey(meeting) === courseKey(course));
  const place = location || room || own.find((meeting) => meeting.room)?.room;
  const detail = [teacher, place].filter(Boolean).join(' · ');
  return (
    <View style={[styles.row, first && styles.first, last && styles.last]}>
      <View style={[styles.mark, { backgroundColor: color || DEFAULT_COURSE_COLOR }]} />
      <View style={[styles.texts, !last && styles.divided]}>
        <Text variant="label">{courseName || name || t('schedule.import.unknownCourse')}</Text>
        {detail !== '' && <Text variant="secondary">{detail}</Text>}
      </View>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 16, backgroundColor: theme.card },
  first: { borderTopLeftRadius: 16, borderTopRightRadius: 16 },
  last: { borderBottomLeftRadius: 16, borderBottomRightRadius: 16 },
  mark: { width: 4, height: 28, borderRadius: 2 },
  texts: { flex: 1, justifyContent: 'center', gap: 2, minHeight: 56, paddingVertical: 10, paddingRight: 16 },
  divided: { borderBottomWidth: 1, borderBottomColor: theme.separator },
}));
