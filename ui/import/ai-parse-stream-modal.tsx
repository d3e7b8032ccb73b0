import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { Modal, ScrollView, StyleSheet, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { StreamCourse } from '@/utils/import/parse-progress';
import { GlowingSpinner } from './glowing-spinner';
import { createTrickle, STREAM_MODAL_MAX_COURSES } from './trickle';

interface AiParseStreamModalProps {
  visible: boolean;
  title: string;
  description: string;
  /** All that were recognised so far; absent where they come all at once. */
  courses?: StreamCourse[];
  /** The close button and the phone's back button. */
  onRequestClose: () => void;
  onShow?: () => void;
  onDismiss?: () => void;
}

/** Shows that the server is reading a timetable, and each course that it has found. */
export function AiParseStreamModal({ visible: isOpen, onRequestClose, onShow, onDismiss, ...card }: AiParseStreamModalProps) {
  const styles = useStyles();
  // It would hide a page that opens meanwhile, as that of a tapped notification.
  const visible = useIsFocused() && isOpen;
  // It comes and goes at once: what follows it must not wait for it, nor stand beside it.
  return (
    <Modal
      visible={visible}
      transparent
      animationType="none"
      statusBarTranslucent
      navigationBarTranslucent
      supportedOrientations={['portrait', 'landscape']}
      onRequestClose={onRequestClose}
      onShow={onShow}
      onDismiss={onDismiss}
    >
      <View style={styles.screen}>{visible && <Card {...card} onClose={onRequestClose} />}</View>
    </Modal>
  );
}

type CardProps = Pick<AiParseStreamModalProps, 'title' | 'description' | 'courses'> & { onClose: () => void };

function Card({ title, description, courses, onClose }: CardProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.card} role="dialog" aria-label={title}>
      <Pressable label={t('common.cancel')} style={styles.close} onPress={onClose}>
        <Icon name="close" size={22} color="textSecondary" />
      </Pressable>
      <GlowingSpinner />
      <Text variant="heading" style={styles.title} aria-live="polite">
        {title}
      </Text>
      <Text variant="secondary" style={styles.description}>
        {description}
      </Text>
      {courses && <FoundCourses courses={courses} />}
    </View>
  );
}

function FoundCourses({ courses }: { courses: StreamCourse[] }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const list = useRef<ScrollView>(null);
  const [rows, setRows] = useState<StreamCourse[]>([]);
  const [trickle] = useState(() => createTrickle(setRows));
  useEffect(() => trickle.take(courses), [trickle, courses]);
  useEffect(() => trickle.reset, [trickle]);

  const isCut = courses.length > STREAM_MODAL_MAX_COURSES;
  return (
    <>
      <View style={styles.found}>
        <Text variant="label">{t('schedule.import.recognizedCourses')}</Text>
        <Text variant="label" style={styles.count}>
          {isCut ? `${rows.length}/${courses.length}` : rows.length}
        </Text>
      </View>
      <ScrollView
        ref={list}
        style={styles.list}
        contentContainerStyle={styles.rows}
        onContentSizeChange={() => list.current?.scrollToEnd({ animated: true })}
      >
        {rows.length === 0 && (
          <Text variant="secondary" style={styles.waiting}>
            {t('schedule.import.waitingFirstCourse')}
          </Text>
        )}
        {rows.map((course, place) => (
          <StreamCourseRow
            key={[course.courseName || 'course', course.teacher, course.room, place].join('-')}
            course={course}
          />
        ))}
      </ScrollView>
    </>
  );
}

function StreamCourseRow({ course }: { course: StreamCourse }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const arrival = useSharedValue(0);
  useEffect(() => {
    arrival.set(withTiming(1, { duration: 260, easing: Easing.out(Easing.cubic) }));
  }, [arrival]);
  const rising = useAnimatedStyle(() => ({
    opacity: arrival.get(),
    transform: [{ translateY: 12 * (1 - arrival.get()) }],
  }));
  const details = [course.teacher, course.room].filter(Boolean).join(' · ');
  return (
    <Animated.View style={[styles.row, rising]}>
      <Icon name="checkmark-circle" size={18} color="success" />
      <View style={styles.course}>
        <Text variant="label" numberOfLines={1}>
          {course.courseName || t('schedule.import.recognizingCourse')}
        </Text>
        {details !== '' && (
          <Text variant="caption" numberOfLines={1}>
            {details}
          </Text>
        )}
      </View>
    </Animated.View>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: theme.backdrop },
  card: {
    width: '100%',
    maxWidth: 360,
    maxHeight: '100%',
    paddingHorizontal: 20,
    paddingTop: 36,
    paddingBottom: 20,
    borderRadius: 20,
    alignItems: 'center',
    backgroundColor: theme.card,
  },
  close: { position: 'absolute', top: 6, right: 6, width: 44, height: 44, alignItems: 'center', justifyContent: 'center', zIndex: 1 },
  title: { marginTop: 20, textAlign: 'center' },
  description: { marginTop: 4, textAlign: 'center' },
  found: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    justifyContent: 'space-between',
    marginTop: 20,
    paddingBottom: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: theme.border,
  },
  count: { color: theme.brandText, fontVariant: ['tabular-nums'] },
  /** As high from the start as it gets, so that the card keeps still. */
  list: { alignSelf: 'stretch', height: 212, flexGrow: 0, flexShrink: 1 },
  rows: { paddingTop: 4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48 },
  course: { flex: 1 },
  waiting: { paddingTop: 24, textAlign: 'center' },
}));
