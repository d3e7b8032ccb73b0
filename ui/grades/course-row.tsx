import { memo } from 'react';
import { View } from 'react-native';
import type { GradeCourse } from '@/api/grades';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { describeCourse, joined, statusOf, textOfScore } from '@/utils/grades/grades';
import { ScoreBadge, useScoreColour } from './score-badge';

interface CourseRowProps {
  course: GradeCourse;
  isFirst: boolean;
  isLast: boolean;
  open: (course: GradeCourse) => void;
}

/** Stays as it is while others come and go: a student may have hundreds. */
export const CourseRow = memo(function CourseRow({ course, isFirst, isLast, open }: CourseRowProps) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const color = useScoreColour(course.score);
  const status = statusOf(course.score);
  const badge = status && t(status.text);
  const text = textOfScore(course.score, currentLanguage);
  // Many schools write "absent" where the score would stand.
  const score = text !== badge && text;
  const details = describeCourse(course, t, currentLanguage);
  const scoreText = score && <Text numberOfLines={2} style={[styles.score, score.length > 6 && styles.words, { color }]}>{score}</Text>;
  const isFull = score && badge;
  return (
    <Pressable
      label={joined(course.courseName, score, badge, details)}
      onPress={() => open(course)}
      style={[styles.row, isFirst && styles.first, isLast && styles.last]}
    >
      <View style={[styles.content, !isFirst && styles.divided]}>
        <View style={styles.texts}>
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.name}>
              {course.courseName}
            </Text>
            {isFull && scoreText}
          </View>
          {(details || isFull) && (
            <View style={styles.line}>
              <Text numberOfLines={1} style={styles.details}>
                {details}
              </Text>
              {isFull && <ScoreBadge score={course.score} />}
            </View>
          )}
        </View>
        {!isFull && (scoreText || <ScoreBadge score={course.score} />)}
      </View>
    </Pressable>
  );
});

const useStyles = makeStyles((theme) => ({
  row: { paddingHorizontal: 16, backgroundColor: theme.card },
  first: { borderTopLeftRadius: 16, borderTopRightRadius: 16 },
  last: { borderBottomLeftRadius: 16, borderBottomRightRadius: 16 },
  content: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 64, paddingVertical: 8 },
  divided: { borderTopWidth: 1, borderTopColor: theme.separator },
  texts: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  name: { flex: 1, fontSize: 16, lineHeight: 22 },
  score: { fontSize: 20, lineHeight: 22, fontWeight: '700', fontVariant: ['tabular-nums'] },
  /** A school may have a whole sentence in place of a score; the course keeps its name. */
  words: { maxWidth: '45%', fontSize: 15, lineHeight: 20, textAlign: 'right' },
  details: { flex: 1, fontSize: 13, lineHeight: 18, color: theme.textSecondary },
}));
