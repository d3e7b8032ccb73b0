import { setStringAsync } from 'expo-clipboard';
import { useState, type ReactNode } from 'react';
import { ScrollView, View, type StyleProp, type ViewStyle } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Sheet } from '@/ui/controls/sheet';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { toastSuccess } from '@/utils/dialogs';
import { buildCourseDetailEntries, type CourseDetailEntry } from '@/utils/timetable/course-detail';
import { formatCourseName, type DisplayCourse } from '@/utils/timetable/courses';
import type { TimeSlot } from '@/utils/timetable/periods';

interface ScheduleCourseDetailModalProps {
  visible: boolean;
  onClose: () => void;
  /** The course of the tapped card. */
  course: DisplayCourse;
  week: number;
  /** The courses between which the sheet can switch, the tapped one among them. */
  choices: readonly DisplayCourse[];
  /** The whole table. */
  courses: readonly DisplayCourse[];
  timeSlots: readonly TimeSlot[];
  onEditCourse?: (course: DisplayCourse) => void;
  onAdjustCourse?: (course: DisplayCourse) => void;
  /** Where the classes of two students meet: in words whose one is. */
  ownerOf?: (course: DisplayCourse) => string;
}

/** Everything known about a tapped course. */
export function ScheduleCourseDetailModal({
  visible,
  onClose,
  course: tapped,
  week,
  choices,
  courses,
  timeSlots,
  onEditCourse,
  onAdjustCourse,
  ownerOf,
}: ScheduleCourseDetailModalProps) {
  const { t, translations } = useLanguage();
  const styles = useStyles();
  const [course, setCourse] = useState(tapped);
  const entries = buildCourseDetailEntries(courses, course, week, timeSlots, translations);
  const [first] = entries;
  /** Some languages count the periods without a word for them. */
  const lengthOf = ({ duration }: CourseDetailEntry) =>
    /^\d+$/.test(duration) ? `${t('schedule.courseDuration')}：${duration}` : duration;
  const nameOf = (one: DisplayCourse) => formatCourseName(one, t('schedule.adjustment.adjusted'));

  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      scroll={false}
      head={
        <View style={styles.head}>
          <View style={styles.headText}>
            <Text variant="heading" role="heading">
              {t('schedule.courseDetail')}
            </Text>
            <Text variant="caption">{t('common.longPressToCopy')}</Text>
          </View>
          {onAdjustCourse && (
            <Action
              icon="swap-horizontal"
              text="schedule.adjustment.adjustmentTitle"
              onPress={() => onAdjustCourse(course)}
            />
          )}
          {onEditCourse && <Action icon="create-outline" text="common.edit" onPress={() => onEditCourse(course)} />}
          <Action icon="close" text="schedule.import.localParseClose" onPress={onClose} />
        </View>
      }
    >
      {choices.length > 1 && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          role="radiogroup"
          aria-label={t('schedule.courseName')}
          style={styles.choices}
          contentContainerStyle={styles.choiceRow}
        >
          {choices.map((choice) => {
            const isShown = choice.id === course.id;
            const owner = ownerOf?.(choice);
            return (
              <Pressable
                key={choice.id}
                label={owner ? `${nameOf(choice)}, ${owner}` : nameOf(choice)}
                role="radio"
                checked={isShown}
                style={[styles.choice, isShown && styles.shownChoice]}
                onPress={() => setCourse(choice)}
                onLongPress={() => copy(nameOf(choice), t('common.copiedToClipboard'))}
              >
                <Text numberOfLines={1} style={[styles.choiceText, isShown && styles.shownChoiceText]}>
                  {nameOf(choice)}
                </Text>
                {owner && (
                  <Text variant="caption" style={isShown && styles.shownChoiceText}>
                    {owner}
                  </Text>
                )}
              </Pressable>
            );
          })}
        </ScrollView>
      )}

      <ScrollView style={styles.scroll} contentContainerStyle={styles.items}>
        <View style={styles.name}>
          <View style={[styles.colour, { backgroundColor: course.color }]} />
          <Item label={ownerOf?.(course) ?? t('schedule.courseName')} value={nameOf(course)} beside big />
        </View>
        {entries.length > 1 ? (
          <View style={styles.entries}>
            <Text variant="caption">{t('schedule.courseScheduleEntries')}</Text>
            {entries.map((entry) => (
              <View key={entry.timeStr} style={styles.entry}>
                <Line value={`${entry.dayName} ${entry.timeStr}`} strong />
                {!!entry.teacher && <Line value={`${t('schedule.teacherLabel')}：${entry.teacher}`} />}
                {!!entry.locationStr && <Line value={`${t('schedule.locationLabel')}：${entry.locationStr}`} />}
                <Line value={`${lengthOf(entry)} · ${entry.weekRangeStr}`} />
              </View>
            ))}
          </View>
        ) : (
          <>
            <View style={styles.pair}>
              <Item beside label={t('schedule.courseTime')} value={first.timeStr} />
              <Item beside label={t('schedule.courseDuration')} value={first.duration} />
            </View>
            <Item label={t('schedule.courseLocation')} value={first.locationStr} />
            <View style={styles.pair}>
              <Item beside label={t('schedule.courseTeacher')} value={first.teacher} />
              <Item beside label={t('schedule.courseWeeks')} value={first.weekRangeStr} />
            </View>
          </>
        )}
        <Item label={t('schedule.courseNote')} value={course.note} />
      </ScrollView>
    </Sheet>
  );
}

function Action({ icon, text, onPress }: { icon: IconName; text: TextKey; onPress: () => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <Pressable label={t(text)} style={styles.action} onPress={onPress}>
      <Icon name={icon} size={22} color="textSecondary" />
    </Pressable>
  );
}

interface ItemProps {
  label: string;
  value: string;
  /** Shares its row with something else. */
  beside?: boolean;
  big?: boolean;
}

/** Its value is copied by a long press. What isn't known isn't shown. */
function Item({ label, value, beside, big }: ItemProps) {
  const styles = useStyles();
  if (!value.trim()) return null;
  return (
    <Copied value={value} label={`${label}: ${value}`} style={[styles.item, beside && styles.beside]}>
      <Text variant="caption">{label}</Text>
      <Text variant={big ? 'title' : 'body'}>{value}</Text>
    </Copied>
  );
}

function Line({ value, strong }: { value: string; strong?: boolean }) {
  return (
    <Copied value={value} label={value}>
      <Text variant={strong ? 'label' : 'secondary'}>{value}</Text>
    </Copied>
  );
}

interface CopiedProps {
  value: string;
  label: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

function Copied({ value, label, style, children }: CopiedProps) {
  const { t } = useLanguage();
  const copyIt = () => copy(value, t('common.copiedToClipboard'));
  // A key can't be held long in the browser: there, Enter does it.
  const byKey = { onKeyDown: ({ key }: { key: string }) => void (key === 'Enter' && copyIt()) };
  return (
    <Pressable
      label={label}
      accessibilityHint={t('common.longPressToCopy')}
      style={style}
      onLongPress={copyIt}
      accessibilityActions={[{ name: 'longpress' }]}
      onAccessibilityAction={copyIt}
      {...byKey}
    >
      {children}
    </Pressable>
  );
}

/** A course may have no name; what the student copied before stays then. */
async function copy(text: string, notice: string) {
  const words = text.trim();
  if (words && (await setStringAsync(words).catch(() => false))) toastSuccess(notice);
}

const useStyles = makeStyles((theme) => ({
  head: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', paddingLeft: 20, paddingRight: 8, paddingTop: 12 },
  headText: { flex: 1 },
  action: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },

  choices: { flexGrow: 0, flexShrink: 0 },
  choiceRow: { gap: 8, paddingHorizontal: 20, paddingBottom: 12 },
  choice: {
    minHeight: 44,
    maxWidth: 200,
    justifyContent: 'center',
    paddingHorizontal: 14,
    paddingVertical: 4,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: theme.border,
  },
  shownChoice: { borderColor: theme.brand, backgroundColor: theme.brandSoft },
  choiceText: { fontSize: 14, lineHeight: 20 },
  shownChoiceText: { color: theme.brandText, fontWeight: '500' },

  scroll: { flexGrow: 0, flexShrink: 1 },
  items: { gap: 16, paddingHorizontal: 20, paddingTop: 4, paddingBottom: 12 },
  name: { flexDirection: 'row', gap: 12 },
  colour: { width: 4, borderRadius: 2 },
  pair: { flexDirection: 'row', gap: 16 },
  item: { gap: 2 },
  beside: { flex: 1 },
  entries: { gap: 8 },
  entry: { gap: 4, padding: 12, borderRadius: 12, backgroundColor: theme.fill },
}));
