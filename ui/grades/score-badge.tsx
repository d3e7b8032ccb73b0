import type { GradeScore } from '@/api/grades';
import { Badge, BADGE_COLOURS } from '@/ui/controls/badge';
import { useLanguage } from '@/ui/providers/language';
import type { Theme } from '@/ui/providers/palette';
import { useTheme } from '@/ui/providers/theme';
import { statusOf } from '@/utils/grades/grades';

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
  return theme[tone ? BADGE_COLOURS[tone].text : plain];
};
