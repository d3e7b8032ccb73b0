import { View, type StyleProp, type TextStyle } from 'react-native';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { WidgetTextScales } from '@/utils/timetable-widget';

interface WidgetPreviewProps {
  kind: keyof WidgetTextScales;
  /** Of the texts; 1 is their usual size. */
  scale: number;
}

/** A widget with classes that nobody has, to judge the size of its texts by. */
export function WidgetPreview({ kind, scale }: WidgetPreviewProps) {
  const styles = useStyles();
  return (
    <View style={[styles.stage, kind === 'week' && styles.weekStage]} aria-hidden importantForAccessibility="no-hide-descendants">
      {kind === 'week' ? <WeekPanel scale={scale} /> : <DayCard isWide={kind === 'medium'} scale={scale} />}
    </View>
  );
}

function DayCard({ isWide, scale }: { isWide: boolean; scale: number }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={[styles.widget, isWide ? styles.medium : styles.small]}>
      <View style={styles.date}>
        <Sample size={(isWide ? 28 : 22) * scale} style={styles.day}>
          28
        </Sample>
        <View style={styles.texts}>
          <Sample size={(isWide ? 11 : 9) * scale} style={styles.weekday}>
            {t('settings.widgetPreviewDayLabel')}
          </Sample>
          <Sample size={8 * scale} style={styles.quiet}>
            {t('settings.widgetPreviewWeekLabel')}
          </Sample>
        </View>
      </View>
      <View style={styles.course}>
        <View style={styles.bar} />
        <View style={styles.texts}>
          <Sample size={(isWide ? 11 : 10) * scale} style={styles.bold}>
            {t('settings.widgetPreviewCourseName2')}
          </Sample>
          <Sample size={(isWide ? 7 : 6) * scale} style={styles.quiet}>
            10:00-11:40 · B-210
          </Sample>
        </View>
      </View>
    </View>
  );
}

/** Monday to Friday; nothing on Wednesday. */
const WEEK = ['green', 'orange', undefined, 'orange', 'green'] as const;

function WeekPanel({ scale }: { scale: number }) {
  const { t, translations } = useLanguage();
  const styles = useStyles();
  return (
    <View style={[styles.widget, styles.week]}>
      {WEEK.map((colour, index) => (
        <View key={index} style={styles.column}>
          <Sample size={10} style={[styles.quiet, styles.centred]}>
            {translations.schedule.dayNames[index + 1]}
          </Sample>
          {colour && (
            <View style={[styles.block, styles[colour]]}>
              <Sample size={8 * scale} lineHeight={10 * scale} lines={3} style={styles.bold}>
                {t('settings.widgetPreviewCourseName')}
              </Sample>
              <Sample size={6 * scale} lineHeight={8 * scale} style={styles.quiet}>
                A-301
              </Sample>
            </View>
          )}
        </View>
      ))}
    </View>
  );
}

interface SampleProps {
  size: number;
  lineHeight?: number;
  lines?: number;
  style?: StyleProp<TextStyle>;
  children: string;
}

/** The widget's texts follow its own size alone. */
const Sample = ({ size, lineHeight, lines = 1, style, children }: SampleProps) => (
  <Text allowFontScaling={false} numberOfLines={lines} style={[{ fontSize: size, lineHeight: lineHeight ?? size * 1.3 }, style]}>
    {children}
  </Text>
);

const useStyles = makeStyles((theme) => ({
  stage: { alignItems: 'center', marginTop: 12, padding: 16, borderRadius: 12, backgroundColor: theme.fill },
  weekStage: { padding: 8 },
  widget: { borderRadius: 16, backgroundColor: theme.card, overflow: 'hidden' },
  small: { width: 150, height: 116, padding: 12, justifyContent: 'space-between' },
  medium: { width: 220, height: 126, padding: 14, justifyContent: 'space-between' },
  date: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  day: { fontWeight: '300' },
  texts: { flexShrink: 1 },
  weekday: { fontWeight: '700', color: theme.danger },
  quiet: { color: theme.textSecondary },
  bold: { fontWeight: '700' },
  course: {
    flexDirection: 'row',
    gap: 6,
    paddingVertical: 6,
    paddingHorizontal: 8,
    borderRadius: 8,
    backgroundColor: theme.successSoft,
  },
  bar: { width: 3, borderRadius: 2, backgroundColor: theme.success },
  week: { flexDirection: 'row', gap: 3, width: '100%', maxWidth: 320, height: 136, padding: 8 },
  column: { flex: 1, gap: 6 },
  centred: { textAlign: 'center' },
  block: { padding: 3, gap: 2, borderRadius: 6 },
  green: { backgroundColor: theme.successSoft },
  orange: { backgroundColor: theme.warningSoft },
}));
