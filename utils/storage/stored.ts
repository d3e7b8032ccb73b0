import type { ExploreConfig } from '@/api/explore';
import type { School } from '@/api/schools';
import type { ImportPurpose } from '@/api/parse-rules';
import type { TimeNode } from '@/api/schedule';
import type { UserProfile } from '@/api/user';
import type { LanguageMode } from '@/i18n/languages';
import type { DownloadRecord } from '@/utils/documents/download-records';
import type { CourseForm, LoadedCourse } from '@/utils/editing/course-form';
import type { TimeTableSettings } from '@/utils/editing/period-times';
import type { WeatherLocation } from '@/utils/home/weather';
import type { SessionChange } from '@/utils/http/session';
import type { PostImportAdvocacyState } from '@/utils/import/advocacy';
import type { RemovedNodesPreference } from '@/utils/import/preview';
import type { ReminderSettings } from '@/utils/notifications/reminder-settings';
import type { CachedTableMeta, CachedTimetable, LocalTableSettings } from '@/utils/schedule-storage';
import type { StoreUpdate } from '@/utils/shell/updates';
import type { BackgroundMediaCacheEntry } from '@/utils/timetable/background-media';
import type { TableListItem } from '@/utils/timetable/table-list';
import type { WidgetTextScales } from '@/utils/timetable-widget';
import { json, removeWhere, text, type Slot } from './slot';

/** The places that hold what belongs to an account, or how their keys begin. */
const ofAccount: string[] = [];

/** Leaves this phone with its account, also when only the session has run out. */
function personal<Value>(slot: Slot<Value>): Slot<Value> {
  ofAccount.push(slot.key);
  return slot.evenWithoutRoom();
}

/** The same for a place of each timetable. */
function ofTable<Value>(beginning: string): (tableId: string) => Slot<Value> {
  ofAccount.push(beginning);
  return (tableId) => json<Value>(beginning + tableId).evenWithoutRoom();
}

/** Removes what belongs to the account that leaves this phone. */
export const removePersonal = () =>
  removeWhere((key) => ofAccount.some((place) => (place.endsWith('_') ? key.startsWith(place) : key === place)));

/** What waits for the server: the changed fields of each table. */
interface Unsent {
  /** Whose tables these are; empty when the phone didn't know. */
  student: string;
  tables: Record<string, LocalTableSettings>;
  courses?: UnfinishedCourse[];
}

/** A course that is being saved. */
export interface UnfinishedCourse {
  /** What its form was opened with. */
  params: { tableId: string; scheduleId?: string; tableName: string; maxWeeks: number };
  /** As the server had it; absent for a new one. */
  loaded?: LoadedCourse;
  form: CourseForm;
  /** Where it is to go. */
  tableId: string;
}

/** Every place of the phone's store that the app uses. No key text stands anywhere else. */
export const stored = {
  // The account
  token: personal(text('token')),
  userInfo: personal(json<UserProfile>('userInfo')),
  /** What one window of the browser tells the others; it is gone at once. */
  sessionChange: json<SessionChange>('sessionChange'),
  /** What the server was last told of this phone's push registration. */
  lastUploadedPushToken: personal(text('@push_token_last_uploaded')),
  lastUploadedPushTimeZone: personal(text('@push_time_zone_last_uploaded')),
  /** "1" once any push service has given this phone a token. */
  pushTokenHasEverResolved: text<'1'>('@push_token_has_ever_resolved'),

  // The live status
  liveActivityEnabled: text<'true' | 'false'>('liveActivityEnabled'),
  /** "true" while the server doesn't know yet that the super island was switched off. */
  superIslandOptOutPending: text<'true'>('xiaomiSuperIslandOptOutPending'),

  /** Set once the student has been led to the market to rate the app. */
  appReviewManualRated: text<'1'>('app_review_manual_rated_v1'),

  /** Whether the student was asked how they like the app, and what they said. */
  postImportAdvocacy: json<Partial<PostImportAdvocacyState>>('post_import_advocacy_state_v1'),
  /** What earlier versions kept in place of that. */
  reviewImportCount: text('app_review_successful_import_count_v1'),
  reviewLastPromptAt: text('app_review_last_prompt_at_v1'),
  /** "1" made an earlier version ask at once. */
  reviewPromptPending: text<'0' | '1'>('app_review_pending_import_prompt_v1'),

  /** The periods that the student takes out of every timetable from one system of their school. */
  removedNodes: (userId: string, schoolId: string, system: string) =>
    json<RemovedNodesPreference>(['scheduleImportRemovedNodes', userId, schoolId, encodeURIComponent(system)].join(':')),

  // Settings of the shell
  privacyConsent: text('@privacy_consent_accepted_v1'),
  languageMode: text<LanguageMode>('@language_mode'),
  themeMode: text<'auto' | 'light' | 'dark'>('@theme_mode'),
  fontMode: text('@font_mode'),
  showHomePage: text('@show_home_page'),
  showExplorePage: text('@show_explore_page'),
  /** "true" once the guided tour was finished or skipped. */
  tourCompleted: (tourId: string) => text(`tour_completed_${tourId}`),
  /** "1" once the passwords that an early version kept in plain text are gone. */
  legacyPasswordsCleared: text('migration:webview-password-plaintext-cleared:v1'),
  hapticFeedback: text<'0' | '1'>('hapticFeedbackEnabled'),

  /** "1" once the school's notice on importing opened by itself for this student. */
  scheduleImportHintShown: (userKey: string, schoolId: string, purpose: ImportPurpose) =>
    text<'1'>(`scheduleImportHintShown:${userKey}:${schoolId}${purpose === 'grade' ? ':grade' : ''}`),

  /** The documents that were downloaded to this phone, by their ids. */
  downloadRecords: json<Record<string, DownloadRecord>>('@download_records'),

  // Updates
  /** The id of a newer version of the scripts that was found and doesn't run yet. */
  otaUpdateAvailable: text('ota_update_available'),
  /** The newer app that the server asks for; the settings offer it once more. */
  otaStoreUpdate: json<Partial<StoreUpdate>>('ota_store_update'),
  /** The day on which the market was last pointed out: "2025-09-01". */
  otaStoreUpdatePromptDate: text('ota_store_update_prompt_date'),
  otaAutoCheckLastRunAt: text('ota_auto_check_last_run_at'),
  /** "1" while the app restarts into an update. */
  otaJustReloaded: text<'1'>('ota_just_reloaded'),

  // The timetable
  currentTableId: personal(text('currentTableId')),
  /** Written by older versions only. */
  userSkinId: text('user_skin_id'),
  defaultTableId: personal(text('defaultTableId')),
  /** The tables as the table sheet last showed them; the first is the default one. */
  scheduleTableList: personal(json<TableListItem[]>('scheduleTableListCache')),
  timetable: ofTable<CachedTimetable>('scheduleData_'),
  tableMeta: ofTable<CachedTableMeta>('scheduleMeta_'),
  /** Every writer merges its own fields into these. */
  tableSettings: ofTable<LocalTableSettings>('scheduleConfig_'),
  /** Outlives the end of a session; goes when its student signs out or another one signs in. */
  unsent: json<Unsent>('scheduleUnsent').evenWithoutRoom(),
  /** The class periods of a table as their student last saved them here. */
  periodTimes: (tableId: string) => json<Partial<TimeTableSettings>>(`timeTableConfig_${tableId}`).evenWithoutRoom(),
  /** Class periods for the whole app, as older versions kept them. */
  timeTableConfig: json<{ timeNodes?: TimeNode[] }>('timeTableConfig'),
  backgroundMedia: (tableId: string) => json<BackgroundMediaCacheEntry>(`backgroundMediaMeta_${tableId}`),
  widgetTextScales: json<Partial<WidgetTextScales>>('timetableWidgetTextScales'),
  widgetCornerRadius: text('timetableWidgetCornerRadius'),
  /** The reminders as older versions kept them; the server may never have heard of them. */
  reminderConfig: personal(json<Partial<ReminderSettings>>('reminderConfig')),
  shouldRefreshSchedule: text('shouldRefreshSchedule').evenWithoutRoom(),
  shouldRefreshHome: text('shouldRefreshHome').evenWithoutRoom(),

  // Home
  homeModuleLayout: text('@home_module_layout_v1'),
  /** "1" once the default of earlier versions has given way; from then on it is a student's own choice. */
  homeModuleLayoutRenewed: text<'1'>('@home_module_layout_renewed_v1'),
  homeModuleSources: personal(text('@home_module_source_settings_v1')),
  homeWeatherLocation: json<WeatherLocation>('@home_weather_location_v1'),

  // The Efficiency tab
  exploreConfig: json<ExploreConfig>('explore_config_cache_v1'),
  /** The student's school with its systems. */
  exploreSchool: personal(json<School>('explore_school_cache_v1')),
  /** A list of tools' ids as JSON. */
  exploreFavorites: text('explore_favorites_v1'),
  exploreHideTipDismissed: text<'1'>('explore_hide_tip_dismissed_v2'),
  /** "1" once the student was told where timetables are imported. */
  systemImportTipShown: text<'1'>('educational_system_import_tip_shown_v1'),
  /** Texts that the student kept, the newest first. */
  clipboardHistory: json<{ id: string; content: string; createdAt: string }[]>('clipboard_history_v1'),
};
