import { request } from '@/utils/http/request';
import type { DisplaySettings } from '@/utils/timetable/display-settings';
import type { Course, CourseSchedule, ScheduleTable, TableConfig } from './schedule';

/** The student whose timetable stands beside one's own. */
export interface PartnerInfo {
  nickname?: string;
  avatar?: string;
}

export interface PartnerInvite {
  /** Six signs that the other student types in. */
  code: string;
  expiresAt: string | number;
}

/** The other student's default timetable, its weekly meetings only. */
export interface PartnerScheduleData {
  /** Absent while the other student has none. */
  table?: ScheduleTable | null;
  schedules?: CourseSchedule[];
  courses?: Course[];
  config?: TableConfig;
}

type SharedLook = Pick<
  DisplaySettings,
  | 'gradientPreset'
  | 'showSat'
  | 'showSun'
  | 'courseItemAlpha'
  | 'courseItemBorderRadius'
  | 'tableBackgroundType'
  | 'tableBackgroundColor'
  | 'tableBackgroundImage'
  | 'tableBackgroundVideo'
  | 'tableBackgroundAlpha'
  | 'courseTextColor'
  | 'headerTextColor'
>;

/** How the week of two looks, for both of them: whoever saves last decides. */
export interface PartnerConfig extends Partial<SharedLook> {
  /** Stands at the top; without it the timetable's own name does. */
  scheduleName?: string;
  myColor?: string;
  partnerColor?: string;
  freeColor?: string;
  itemTextSize?: number;
}

export const partnerApi = {
  /** Without `data` nobody is linked. */
  getPartnerInfo: () => request.get<PartnerInfo | undefined>('/api/partner/info'),
  generateInvite: () => request.post<PartnerInvite>('/api/partner/invite'),
  bindPartner: (code: string) => request.post<PartnerInfo>('/api/partner/bind', { code }),
  unbindPartner: () => request.delete('/api/partner/unbind'),
  getPartnerSchedule: () => request.get<PartnerScheduleData>('/api/partner/schedule'),
  getPartnerConfig: () => request.get<PartnerConfig>('/api/partner/config'),
  updatePartnerConfig: (config: PartnerConfig) => request.put('/api/partner/config', config),
};
