import { memo } from 'react';
import { Platform, StyleSheet, type TextStyle } from 'react-native';
import { formatCourseName, getCourseTimeRange, type DisplayCourse } from '@/utils/timetable/courses';
import { COURSE_ITEM_VERTICAL_INSET as INSET } from '@/utils/timetable/geometry';
import type { CourseLayoutSegment } from '@/utils/timetable/layout-index';
import { markSyllables } from '@/utils/timetable/syllables';
import { getCourseTextLineLimits, LABEL_LINE } from '@/utils/timetable/text-lines';
import { takesPlaceInWeek } from '@/utils/timetable/visibility';
import type { Grid } from './grid';
import type { GridHandlers } from './pager-state';
import { PlainText, PlainView } from './plain';

interface CourseItemCellProps {
  segment: CourseLayoutSegment;
  /** From the top of the grid. */
  top: number;
  week: number;
  grid: Grid;
  onPress: GridHandlers['onCoursePress'];
}

/** One visible piece of a course, reaching over all the rows that it covers. */
export const CourseItemCell = memo(function CourseItemCell({ segment, top, week, grid, onPress }: CourseItemCellProps) {
  const { course, renderHeight: height, clipTop, flattenTop, clipBottom, flattenBottom } = segment;
  const { cards } = grid;
  const isOtherWeek = !takesPlaceInWeek(course, week);
  const { backgroundColor } = cards.fillOf(course.color, isOtherWeek);
  const frame = cards.frameOf?.(course, week);
  return (
    <PlainView
      testID="course-card"
      aria-label={describe(segment, week, isOtherWeek, grid)}
      onActivate={() => onPress(course, week, segment.allOverlappingCourses)}
      style={[
        styles.card,
        cards.styles.card,
        !clipTop && !flattenTop && cards.styles.roundTop,
        !clipBottom && !flattenBottom && cards.styles.roundBottom,
        { top, height, backgroundColor },
        frame && [styles.framed, { top: top - INSET, height: height + 2 * INSET }, frame.style],
      ]}
    >
      {/* Less than a line would only show halves of letters. */}
      {segment.showContent && !frame?.hidesTexts && height >= cards.lineHeights.nameLineHeight && (
        <CardTexts course={course} height={height} grid={grid} isOtherWeek={isOtherWeek} />
      )}
      {segment.showContent && segment.shouldShowBadge && (
        <PlainText style={styles.badge}>{segment.totalCount}</PlainText>
      )}
    </PlainView>
  );
});

interface CardTextsProps {
  course: DisplayCourse;
  /** The height of the card. */
  height: number;
  grid: Grid;
  /** The course doesn't meet in the shown week. */
  isOtherWeek: boolean;
}

/** As many lines of the name, the room and the teacher as the card has room for. */
export function CardTexts({ course, height, grid, isOtherWeek }: CardTextsProps) {
  const { cards, texts } = grid;
  const isMoved = !isOtherWeek && course.isAdjustment;
  const labelLines = isOtherWeek ? texts.notThisWeekLines : isMoved ? texts.movedLines : 1;
  const { text } = cards.fillOf(course.color, isOtherWeek);
  const room = cards.showRoom && course.room;
  const teacher = cards.showTeacher && course.teacher;
  const { nameLines, roomLines, teacherLines } = getCourseTextLineLimits({
    ...cards.lineHeights,
    height: height - (labelLines - 1) * LABEL_LINE,
    hasRoom: !!room,
    hasTeacher: !!teacher,
    notCurrentWeek: isOtherWeek || isMoved,
  });
  return (
    <>
      {isOtherWeek && (
        <PlainText
          numberOfLines={labelLines}
          textBreakStrategy="balanced"
          adjustsFontSizeToFit={labelLines === 1}
          minimumFontScale={0.5}
          style={[styles.label, cards.styles.label, text]}
        >
          {texts.notThisWeek}
        </PlainText>
      )}
      {isMoved && (
        <PlainText textBreakStrategy="balanced" style={[styles.label, cards.styles.label, text]}>
          {texts.moved}
        </PlainText>
      )}
      <PlainText numberOfLines={nameLines} textBreakStrategy="balanced" style={[styles.name, cards.styles.name, text]}>
        {markSyllables(course.courseName)}
      </PlainText>
      {room && roomLines > 0 && (
        <PlainText numberOfLines={roomLines} style={[styles.detail, cards.styles.room, text]}>
          {markSyllables(room)}
        </PlainText>
      )}
      {teacher && teacherLines > 0 && (
        <PlainText numberOfLines={teacherLines} style={[styles.detail, cards.styles.teacher, text]}>
          {markSyllables(teacher)}
        </PlainText>
      )}
    </>
  );
}

/** "Physics, Monday 08:00 - 09:35, Room 204, Week 9"; a card with others behind it ends in "2 courses". */
function describe(segment: CourseLayoutSegment, week: number, isOtherWeek: boolean, grid: Grid): string {
  const { course, shouldShowBadge, totalCount } = segment;
  const times = getCourseTimeRange(course, grid.timeSlots);
  return [
    formatCourseName(course, grid.texts.adjusted),
    grid.cards.ownerOf?.(course),
    `${grid.texts.days[course.day % 7]}${times?.start ? ` ${times.start} - ${times.end}` : ''}`,
    course.room,
    isOtherWeek ? grid.texts.notThisWeek : grid.texts.week(week),
    shouldShowBadge && grid.texts.courses(totalCount),
  ]
    .filter(Boolean)
    .join(', ');
}

/** Chrome's "pretty" keeps 计算机 whole where "balance" writes 计算/机网络; Safari's leaves the last sign alone, as in 高等数/学. */
const NAME_WRAP = Platform.OS === 'web' && CSS.supports('word-break', 'auto-phrase') ? 'pretty' : 'balance';

const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    left: 1,
    right: 1,
    justifyContent: 'center',
    overflow: 'hidden',
  },
  framed: { left: 0, right: 0 },
  /** Reaches to the edges of the card. */
  label: { marginHorizontal: -3, fontSize: 10, lineHeight: LABEL_LINE, textAlign: 'center', textWrap: 'balance' } as TextStyle,
  name: { fontWeight: '500', textAlign: 'center', textWrap: NAME_WRAP } as TextStyle,
  detail: { marginTop: 1, opacity: 0.95, textAlign: 'center' },
  badge: {
    position: 'absolute',
    top: 2,
    right: 2,
    minWidth: 16,
    height: 16,
    borderRadius: 8,
    paddingHorizontal: 4,
    overflow: 'hidden',
    backgroundColor: '#d43333',
    color: '#ffffff',
    fontSize: 10,
    lineHeight: 16,
    fontWeight: '700',
    textAlign: 'center',
  },
});
