import { getTimetableColors } from '@/ui/timetable/look';
import { DEFAULT_PARTNER_CONFIG, toUserSettings } from '@/utils/partner/look';
import { QUICK_PALETTES } from '@/utils/timetable/palettes';
import { getLeastContrast, layColor } from '@/utils/timetable/readability';
import { createPartnerCards } from './cards';

test.each([false, true])('texts stand out from cards of every colour, through which the page shines (dark: %s)', (isDark) => {
  const settings = toUserSettings(DEFAULT_PARTNER_CONFIG, 'mine');
  const colors = getTimetableColors(settings, true, isDark);
  const { fillOf } = createPartnerCards(isDark, {})(settings, colors);
  const weak = QUICK_PALETTES.flatMap((palette) => palette.colors).filter((color) => {
    const { backgroundColor, text } = fillOf(color, false);
    return getLeastContrast(text.color!, colors.ground.map((ground) => layColor(backgroundColor, ground))) < 4.5;
  });
  expect(weak).toEqual([]);
});
