import { StyleSheet, type ViewStyle } from 'react-native';
import type { CreateCards } from '@/ui/timetable/grid';
import { createCardLook, LEGIBLE, type CardFrame } from '@/ui/timetable/look';
import type { FreeEdges } from '@/utils/partner/views';
import type { ShownWeeks } from '@/utils/partner/weeks';
import { DEFAULT_COURSE_COLOR } from '@/utils/timetable/defaults';
import { fadeColor, getLeastContrast, getTextShadowForReadability, layColor } from '@/utils/timetable/readability';

const OTHER_WEEK_COLOR = '#9e9e9e';

const USUAL_TEXT = '#303133';
/** "Automatic" is the first legible one; so is the usual dark text, which a dark page would swallow. */
const TEXTS = [USUAL_TEXT, '#ffffff', '#000000'];
/** Only some cards are light enough for the usual text there, and two kinds of black side by side look like a mistake. */
const TEXTS_IN_THE_DARK = ['#000000', '#ffffff'];

/** The cards of the week of two. Free hours lie side by side like one surface, whose gaps are the busy ones. */
export const createPartnerCards =
  (isDark: boolean, { edgesOf, ownerOf }: Pick<ShownWeeks, 'edgesOf' | 'ownerOf'>): CreateCards =>
  (settings, colors) => {
    const look = createCardLook(settings, colors);
    const room = { ...look.styles.room, marginTop: 4 };
    // No further than the card itself, whose sides are narrower here.
    const label = { ...look.styles.label, marginHorizontal: -2 };
    const { courseItemAlpha: alpha = 1, courseTextColor } = settings;
    const ownText = courseTextColor?.trim();
    const usual = isDark ? TEXTS_IN_THE_DARK : TEXTS;
    const texts = !ownText || ownText === USUAL_TEXT ? usual : [ownText];

    const createFill = (base: string, opacity: number) => {
      const backgroundColor = fadeColor(base, opacity);
      const seen = colors.ground.map((color) => layColor(backgroundColor, color));
      const [best] = [...texts].sort((a, b) => getLeastContrast(b, seen) - getLeastContrast(a, seen));
      const color = texts.find((text) => getLeastContrast(text, seen) >= LEGIBLE) ?? best;
      return { backgroundColor, text: { ...getTextShadowForReadability('color', seen, color), color } };
    };
    const fills = new Map<string, ReturnType<typeof createFill>>();
    const otherWeek = createFill(OTHER_WEEK_COLOR, Math.max(0.4, alpha * 0.7));

    return {
      ...look,
      styles: { ...look.styles, ...styles, room, label },
      lineHeights: { ...look.lineHeights, padding: 8, gap: 4 },
      fillOf(color, isOtherWeek) {
        if (isOtherWeek) return otherWeek;
        const base = color || DEFAULT_COURSE_COLOR;
        const fill = fills.get(base) ?? createFill(base, alpha);
        fills.set(base, fill);
        return fill;
      },
      frameOf: edgesOf && ((course, week) => frameOf(edgesOf(course, week), isDark)),
      ownerOf,
    };
  };

const frames = new Map<string, CardFrame>();

/** There are few different ones, and a week holds up to seventy. */
function frameOf(edges: FreeEdges | undefined, isDark: boolean): CardFrame {
  const { above = false, below = false, left = false, right = false } = edges ?? {};
  const key = [above, below, left, right, isDark].join();
  const known = frames.get(key);
  if (known) return known;
  const corner = (...neighbours: boolean[]) => (neighbours.some(Boolean) ? 0 : 8);
  const style: ViewStyle = {
    borderTopLeftRadius: corner(above, left),
    borderTopRightRadius: corner(above, right),
    borderBottomLeftRadius: corner(below, left),
    borderBottomRightRadius: corner(below, right),
    borderStyle: 'solid',
    borderBottomWidth: below ? 1 : 0,
    borderRightWidth: right ? 1 : 0,
    borderColor: isDark ? 'rgba(0, 0, 0, 0.16)' : 'rgba(255, 255, 255, 0.42)',
  };
  const frame = { style, hidesTexts: above };
  frames.set(key, frame);
  return frame;
}

/** Three signs stand side by side in a usual column. */
const styles = StyleSheet.create({ card: { paddingHorizontal: 2, paddingVertical: 4 } });
