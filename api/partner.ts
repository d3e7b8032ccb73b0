import { request, type RequestOptions } from '@/utils/http/request';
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

/** Whoever calls tells the student what went wrong. */
const TOLD_BY_CALLER = { silent: 'failures' } as const;

export const partnerApi = {
  /** Without `data` nobody is linked. */
  getPartnerInfo: () => request.get<PartnerInfo | undefined>('/api/partner/info', TOLD_BY_CALLER),
  generateInvite: () => request.post<PartnerInvite>('/api/partner/invite', undefined, TOLD_BY_CALLER),
  bindPartner: (code: string) => request.post<PartnerInfo>('/api/partner/bind', { code }, TOLD_BY_CALLER),
  unbindPartner: () => request.delete('/api/partner/unbind', TOLD_BY_CALLER),
  getPartnerSchedule: (options: RequestOptions = TOLD_BY_CALLER) =>
    request.get<PartnerScheduleData>('/api/partner/schedule', options),
  getPartnerConfig: () => request.get<PartnerConfig>('/api/partner/config', TOLD_BY_CALLER),
  updatePartnerConfig: (config: PartnerConfig) => request.put('/api/partner/config', config, TOLD_BY_CALLER),
};
