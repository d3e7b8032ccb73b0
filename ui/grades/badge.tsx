import { View } from 'react-native';
import type { GradeScore } from '@/api/grades';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import type { Theme } from '@/ui/providers/palette';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { statusOf, type StatusTone } from '@/utils/grades/grades';

const LOOKS: Record<StatusTone, { text: keyof Theme; ground: keyof Theme }> = {
  danger: { text: 'danger', ground: 'dangerSoft' },
  warning: { text: 'warning', ground: 'warningSoft' },
  success: { text: 'success', ground: 'successSoft' },
  quiet: { text: 'textSecondary', ground: 'fill' },
};

export function Badge({ tone, text }: { tone: StatusTone; text: string }) {
  const { theme } = useTheme();
  const styles = useStyles();
  const { text: colour, ground } = LOOKS[tone];
  return (
    <View style={[styles.badge, { backgroundColor: theme[ground] }]}>
      <Text style={[styles.text, { color: theme[colour] }]}>{text}</Text>
    </View>
  );
}

/** Says what a score alone doesn't; nothing beside a plain one. */
export function ScoreBadge({ score }: { score?: GradeScore }) {
  const { t } = useLanguage();
  const status = statusOf(score);
  return status && <Badge tone={status.tone} text={t(status.text)} />;
}

/** The colour of a score's own text. */
export const useScoreColour = (score: GradeScore | undefined, plain: keyof Theme = 'text') => {
  const { theme } = useTheme();
  const tone = statusOf(score)?.tone;
  return theme[tone ? LOOKS[tone].text : plain];
};

const useStyles = makeStyles(() => ({
  badge: { paddingHorizontal: 8, paddingVertical: 1, borderRadius: 6 },
  text: { fontSize: 12, lineHeight: 18, fontWeight: '600' },
}));
