import type { ThemeSubmission } from '@/api/themes';
import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS, type DisplaySettings } from '@/utils/timetable/display-settings';
import type { TableLook } from './table-settings';

/** What a student writes about a look of their own. */
export interface SkinTexts {
  name: string;
  description: string;
  /** Parted by commas. */
  tags: string;
}

/** Whether the time line shows is no matter of looks. */
const KEYS = (Object.keys(DEFAULT_SCHEDULE_DISPLAY_SETTINGS) as (keyof DisplaySettings)[]).filter(
  (key) => key !== 'showCurrentTimeLine',
);

/** A picture or video used earlier, which nobody sees now, isn't published with the look. */
export function buildThemeSubmission({ name, description, tags }: SkinTexts, look: TableLook): ThemeSubmission {
  const { tableBackgroundType: type } = look;
  const tableBackgroundImage = type === 'image' ? look.tableBackgroundImage : '';
  const tableBackgroundVideo = type === 'video' ? look.tableBackgroundVideo : '';
  const shown: Partial<DisplaySettings> = { ...look, tableBackgroundImage, tableBackgroundVideo };
  return {
    name: name.trim(),
    description: description.trim(),
    previewImages: tableBackgroundImage ? [tableBackgroundImage] : [],
    config: Object.fromEntries(KEYS.map((key) => [key, shown[key]])),
    tags: tags
      .split(',')
      .map((tag) => tag.trim())
      .filter(Boolean),
  };
}
