import type { Texts } from '../texts';
import { aboutPage } from './about-page';
import { accountSettings } from './account-settings';
import { agreement } from './agreement';
import { apiDemo } from './api-demo';
import { appleWatch } from './apple-watch';
import { common } from './common';
import { community } from './community';
import { documentUpload } from './document-upload';
import { documents } from './documents';
import { errors } from './errors';
import { explore } from './explore';
import { featureSubmit } from './feature-submit';
import { feedback } from './feedback';
import { grade } from './grade';
import { home } from './home';
import { login } from './login';
import { messages } from './messages';
import { notFound } from './not-found';
import { one } from './one';
import { partner } from './partner';
import { privacyConsent } from './privacy-consent';
import { profile } from './profile';
import { profileComplete } from './profile-complete';
import { profileEdit } from './profile-edit';
import { schedule } from './schedule';
import { scheduleAdjustment } from './schedule-adjustment';
import { scheduleEditCourse } from './schedule-edit-course';
import { scheduleImport } from './schedule-import';
import { schedulePostImportAdvocacy } from './schedule-post-import-advocacy';
import { scheduleSettings } from './schedule-settings';
import { scheduleSkinStore } from './schedule-skin-store';
import { schoolInfo } from './school-info';
import { server } from './server';
import { settings } from './settings';
import { time } from './time';
import { tourGuide } from './tour-guide';
import { webView } from './web-view';
import { xiaomiSuperIsland } from './xiaomi-super-island';

export const frFR = {
  common,
  tourGuide,
  grade,
  notFound,
  community,
  privacyConsent,
  login,
  home,
  explore,
  profile,
  feedback,
  featureSubmit,
  appleWatch,
  settings,
  aboutPage,
  accountSettings,
  messages,
  profileComplete,
  profileEdit,
  schoolInfo,
  time,
  errors,
  server,
  agreement,
  schedule: {
    ...schedule,
    settings: scheduleSettings,
    skinStore: scheduleSkinStore,
    editCourse: scheduleEditCourse,
    adjustment: scheduleAdjustment,
    import: scheduleImport,
    postImportAdvocacy: schedulePostImportAdvocacy,
  },
  apiDemo,
  webView,
  xiaomiSuperIsland,
  documents,
  documentUpload,
  partner,
  one,
} satisfies Texts;
