import type { ComponentType } from 'react';
import type { TextKey } from '@/i18n/texts';
import type { IconName } from '@/ui/controls/icon';
import type { HomeModuleId } from '@/utils/home/modules';
import { ProgressModule } from './progress-module';
import { ShortcutsModule } from './shortcuts-module';
import { TimelineModule } from './timeline-module';
import { TodayModule } from './today-module';
import { WeatherModule } from './weather-module';

interface HomeModuleMeta {
  title: TextKey;
  subtitle: TextKey;
  icon: IconName;
  Body: ComponentType;
}

export const HOME_MODULE_META: Record<HomeModuleId, HomeModuleMeta> = {
  weather: {
    title: 'home.moduleMeta.weather.title',
    subtitle: 'home.moduleMeta.weather.subtitle',
    icon: 'sparkles-outline',
    Body: WeatherModule,
  },
  progress: {
    title: 'home.moduleMeta.progress.title',
    subtitle: 'home.moduleMeta.progress.subtitle',
    icon: 'stats-chart-outline',
    Body: ProgressModule,
  },
  shortcuts: {
    title: 'home.moduleMeta.shortcuts.title',
    subtitle: 'home.moduleMeta.shortcuts.subtitle',
    icon: 'flash-outline',
    Body: ShortcutsModule,
  },
  todaySchedule: {
    title: 'home.moduleMeta.todaySchedule.title',
    subtitle: 'home.moduleMeta.todaySchedule.subtitle',
    icon: 'calendar-outline',
    Body: TodayModule,
  },
  timeline: {
    title: 'home.moduleMeta.timeline.title',
    subtitle: 'home.moduleMeta.timeline.subtitle',
    icon: 'git-branch-outline',
    Body: TimelineModule,
  },
};
