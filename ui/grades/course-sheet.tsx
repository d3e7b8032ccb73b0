import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { GradeCourse } from '@/api/grades';
import { formatNumber } from '@/i18n/writing';
import { Badge } from '@/ui/controls/badge';
import { CloseButton } from '@/ui/controls/close-button';
import { Sheet } from '@/ui/controls/sheet';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { isNumber, joined, nameOfNature, textOfCredits, textOfScore, textOfValue } from '@/utils/grades/grades';
import { ScoreBadge, useScoreColour } from './score-badge';

interface CourseSheetProps {
  visible: boolean;
  course: GradeCourse;
  onClose: () => void;
}

/** All that the school tells about a course. */
export function CourseSheet({ visible, course, onClose }: CourseSheetProps) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const { courseType, credits, assessmentMethod, courseCode, score, attempts, ranking, remark } = course;
  const sections = (course.detailSections ?? [])
    .filter(({ visible: isShown }) => isShown !== false)
    .map((section) => ({ ...section, fields: (section.fields ?? []).filter((field) => field.visible !== false) }))
    .filter(({ fields }) => fields.length > 0);
  const about = joined(
    courseType,
    textOfCredits(credits, t, currentLanguage),
    assessmentMethod?.raw,
  );
  const codes = joined(
    courseCode && t('grade.courseCodeValue', { code: courseCode }),
    isNumber(score?.gradePoint) && t('grade.courseGradePointValue', { value: formatNumber(score.gradePoint, currentLanguage) }),
  );
  const times = [
    ['grade.firstPublished', course.firstPublishedAt],
    ['grade.lastUpdated', course.updatedAt],
  ] as const;

  return (
    <Sheet visible={visible} onClose={onClose} head={<Head course={course} onClose={onClose} />}>
      <View style={styles.sections}>
        <DetailSection title={t('grade.courseInfo')}>
          <Text style={styles.about}>{about || '--'}</Text>
          {codes !== '' && <Text variant="secondary">{codes}</Text>}
        </DetailSection>
        {sections.map(({ key, title = '', fields }, place) => (
          <DetailSection key={`${key} ${place}`} title={title}>
            <View style={styles.frame}>
              {fields.map(({ label = '', emphasis, value, secondaryValue }, row) => (
                <DetailRow key={row} isFirst={row === 0} label={label} strong={emphasis}>
                  <Text style={[styles.value, emphasis && styles.strongValue]}>
                    {textOfValue(value, currentLanguage)}
                    {secondaryValue && <Text style={styles.second}>{` (${textOfValue(secondaryValue, currentLanguage)})`}</Text>}
                  </Text>
                </DetailRow>
              ))}
            </View>
          </DetailSection>
        ))}
        {!!attempts?.length && (
          <DetailSection title={t('grade.gradeRecords')}>
            <View style={styles.frame}>
              {attempts.map((attempt, row) => (
                <DetailRow key={row} isFirst={row === 0} label={nameOfNature(attempt.nature, t)}>
                  {attempt.effective && <Badge tone="success" text={t('grade.currentEffective')} />}
                  <AttemptScore score={attempt.score} />
                </DetailRow>
              ))}
            </View>
          </DetailSection>
        )}
        {isNumber(ranking?.rank) && (
          <DetailSection title={t('grade.courseRanking')}>
            <Text style={styles.rank}>
              {formatNumber(ranking.rank, currentLanguage)}
              {isNumber(ranking.total) && <Text style={styles.total}>{` / ${formatNumber(ranking.total, currentLanguage)}`}</Text>}
            </Text>
          </DetailSection>
        )}
        {times.some(([, time]) => time) && (
          <DetailSection title={t('grade.timeInfo')}>
            <View style={styles.frame}>
              {times
                .filter(([, time]) => time)
                .map(([label, time], row) => (
                  <DetailRow key={label} isFirst={row === 0} label={t(label)}>
                    <Text style={styles.value}>{time}</Text>
                  </DetailRow>
                ))}
            </View>
          </DetailSection>
        )}
        {remark && (
          <DetailSection title={t('grade.remark')}>
            <Text style={styles.about}>{remark}</Text>
          </DetailSection>
        )}
      </View>
    </Sheet>
  );
}

function Head({ course: { courseName, score }, onClose }: Pick<CourseSheetProps, 'course' | 'onClose'>) {
  const { currentLanguage } = useLanguage();
  const styles = useStyles();
  const color = useScoreColour(score, 'brandText');
  const text = textOfScore(score, currentLanguage);
  return (
    <View style={styles.head}>
      <Text role="heading" numberOfLines={2} style={styles.name}>
        {courseName}
      </Text>
      {text ? (
        <Text maxFontSizeMultiplier={1.3} style={[styles.score, text.length > 5 && styles.words, { color }]}>
          {text}
        </Text>
      ) : (
        <ScoreBadge score={score} />
      )}
      <CloseButton onPress={onClose} />
    </View>
  );
}

function DetailSection({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.section}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

interface DetailRowProps {
  label: string;
  isFirst: boolean;
  strong?: boolean;
  children: ReactNode;
}

function DetailRow({ label, isFirst, strong, children }: DetailRowProps) {
  const styles = useStyles();
  return (
    <View style={[styles.row, !isFirst && styles.divided]}>
      <Text style={[styles.label, strong && styles.strongLabel]}>{label}</Text>
      {children}
    </View>
  );
}

function AttemptScore({ score }: { score: GradeCourse['score'] }) {
  const { currentLanguage } = useLanguage();
  const styles = useStyles();
  const color = useScoreColour(score);
  const text = textOfScore(score, currentLanguage);
  return text ? <Text style={[styles.attempt, { color }]}>{text}</Text> : <ScoreBadge score={score} />;
}

const useStyles = makeStyles((theme) => ({
  head: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 20, paddingRight: 14, paddingTop: 6 },
  name: { flex: 1, fontSize: 20, lineHeight: 26, fontWeight: '700' },
  score: { fontSize: 34, lineHeight: 44, fontWeight: '700', fontVariant: ['tabular-nums'] },
  /** A school may have a whole sentence in place of a score. */
  words: { fontSize: 20, lineHeight: 26, flexShrink: 1 },
  sections: { gap: 20, paddingBottom: 8 },
  section: { gap: 8 },
  title: { fontSize: 15, lineHeight: 20, fontWeight: '600' },
  about: { fontSize: 15, lineHeight: 22 },
  frame: { borderWidth: 1, borderColor: theme.separator, borderRadius: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44, paddingHorizontal: 14, paddingVertical: 8 },
  divided: { borderTopWidth: 1, borderTopColor: theme.separator },
  label: { flex: 1, fontSize: 15, lineHeight: 20, color: theme.textSecondary },
  strongLabel: { fontWeight: '600', color: theme.text },
  value: { flexShrink: 1, fontSize: 15, lineHeight: 20, textAlign: 'right', fontVariant: ['tabular-nums'] },
  strongValue: { fontSize: 20, lineHeight: 26, fontWeight: '700', color: theme.brandText },
  second: { color: theme.textHint, fontSize: 15, fontWeight: '400' },
  attempt: { fontSize: 17, lineHeight: 22, fontWeight: '600', fontVariant: ['tabular-nums'] },
  rank: { fontSize: 28, lineHeight: 36, fontWeight: '700', color: theme.brandText, fontVariant: ['tabular-nums'] },
  total: { fontSize: 16, fontWeight: '400', color: theme.textSecondary },
}));
