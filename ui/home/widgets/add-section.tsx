import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { ActivityIndicator } from 'react-native';
import type { TextKey } from '@/i18n/texts';
import {
  isRequestPinTimetableWidgetSupported,
  requestPinTimetableWidget,
  type TimetableWidgetProvider,
} from '@/modules/timetable-widgets';
import { FormRow, Section } from '@/ui/controls/form';
import type { IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { toastError, toastSuccess } from '@/utils/dialogs';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';
import { refreshCurrentTimetableWidgetData } from '@/utils/timetable-widget';
import { NoteRow } from './note-row';

interface WidgetKind {
  providerName: TimetableWidgetProvider;
  title: TextKey;
  description: TextKey;
  icon: IconName;
}

const NATIVE_WIDGET_PROVIDERS: WidgetKind[] = [
  {
    providerName: 'NativeTimetable2x2WidgetProvider',
    title: 'settings.nativeWidget2x2',
    description: 'settings.nativeWidget2x2Desc',
    icon: 'today',
  },
  {
    providerName: 'NativeTimetable2x4WidgetProvider',
    title: 'settings.nativeWidget2x4',
    description: 'settings.nativeWidget2x4Desc',
    icon: 'calendar',
  },
  {
    providerName: 'NativeTimetableWeekWidgetProvider',
    title: 'settings.nativeWidgetWeek',
    description: 'settings.nativeWidgetWeekDesc',
    icon: 'calendar-number',
  },
];

/** Milliseconds. */
const PATIENCE = 3000;

async function findAddableWidgets() {
  const answers = await Promise.all(
    NATIVE_WIDGET_PROVIDERS.map(({ providerName }) => isRequestPinTimetableWidgetSupported(providerName)),
  );
  return NATIVE_WIDGET_PROVIDERS.filter((_, index) => answers[index]);
}

/** The widgets that the phone's home screen takes from the app. */
export function AddWidgetSection() {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const navigation = useNavigation();
  const { data: widgets } = useLoad(findAddableWidgets);
  const [isAdding, whileAdding] = useBusy();
  const [added, setAdded] = useState<TimetableWidgetProvider>();

  const add = (providerName: TimetableWidgetProvider) =>
    whileAdding(async () => {
      setAdded(providerName);
      // With the courses already there, the widget isn't empty at first. On a slow line they come after it.
      const tooLate = new Promise((resolve) => setTimeout(resolve, PATIENCE));
      await Promise.race([refreshCurrentTimetableWidgetData().catch(() => {}), tooLate]);
      if (!navigation.isFocused()) return;
      if (await requestPinTimetableWidget(providerName)) toastSuccess(t('settings.widgetAddRequested'));
      else toastError(t('settings.widgetAddUnsupported'));
    });

  if (!widgets) {
    return (
      <Section>
        <FormRow icon={<ActivityIndicator color={theme.brand} />} label={t('common.loading')} />
      </Section>
    );
  }
  return (
    <Section>
      <NoteRow text={t(widgets.length > 0 ? 'settings.widgetAddNotice' : 'settings.widgetAddUnsupported')} />
      {widgets.map(({ providerName, title, description, icon }) => (
        <Pressable
          key={providerName}
          label={`${t('settings.widgetAddToHome')}: ${t(title)}, ${t(description)}`}
          disabled={isAdding}
          aria-busy={isAdding && added === providerName}
          onPress={() => void add(providerName)}
        >
          <FormRow icon={icon} label={t(title)} description={t(description)}>
            {isAdding && added === providerName ? (
              <ActivityIndicator size="small" color={theme.brand} />
            ) : (
              <Text variant="label" style={{ color: isAdding ? theme.textHint : theme.brandText }}>
                {t('settings.widgetAddToHome')}
              </Text>
            )}
          </FormRow>
        </Pressable>
      ))}
    </Section>
  );
}
