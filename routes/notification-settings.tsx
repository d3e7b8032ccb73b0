import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { Fold } from '@/ui/controls/fold';
import { FormRow, Section, SwitchRow, ValueRow, WheelRow } from '@/ui/controls/form';
import { SaveAction } from '@/ui/controls/save-action';
import { Loading } from '@/ui/controls/loading';
import { Screen } from '@/ui/controls/screen';
import { TimeRow } from '@/ui/controls/time-row';
import { ensureNotificationPermission, offerSettings } from '@/ui/notifications/ensure-permission';
import { PermissionRow } from '@/ui/notifications/permission-row';
import { useLiveStatus } from '@/ui/notifications/use-live-status';
import { usePermission } from '@/ui/notifications/use-permission';
import { useLanguage } from '@/ui/providers/language';
import { ensureSignedIn } from '@/utils/account/access';
import { toastSuccess } from '@/utils/dialogs';
import { useSessionNumber } from '@/utils/http/session';
import { initAndSavePushToken } from '@/utils/notifications/push-registration';
import { REMINDER_MINUTE_OPTIONS, type ReminderSettings } from '@/utils/notifications/reminder-settings';
import { loadRemindedTables, loadReminderSettings, saveReminders } from '@/utils/notifications/reminders';
import { openSettings } from '@/utils/shell/open-settings';
import { tellFailure } from '@/utils/shell/tell-failure';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';
import { handleSchoolNotSelectedError } from '@/utils/timetable/school-guard';

/** What the server reminds the student of. It sends every reminder; nothing rings by the phone alone. */
export default function NotificationSettingsScreen() {
  const { t, currentLanguage } = useLanguage();
  const session = useSessionNumber();
  const kept = useLoad(loadReminderSettings, [session]);
  const known = useLoad(loadRemindedTables, [session, currentLanguage]);
  const live = useLiveStatus();
  const permission = usePermission(() => void live.refresh());

  /** What the student has moved since; it lies over whatever the server says late. */
  const [moved, setMoved] = useState<Partial<ReminderSettings>>({});
  const [movedTables, setMovedTables] = useState<Record<string, boolean>>({});
  const settings = kept.data && { ...kept.data, ...moved };
  const tables = known.data?.map((table) => ({ ...table, isOn: movedTables[table.id] ?? table.isOn }));

  const navigation = useNavigation();
  const [isSaving, whileSaving] = useBusy();

  function reload() {
    setMoved({});
    setMovedTables({});
    kept.reload();
    known.reload();
    void permission.check();
    void live.refresh();
  }

  /** Whatever is switched on needs the permission to ring. */
  async function mayRing(isOn: boolean) {
    const may = !isOn || (await ensureNotificationPermission());
    await permission.check();
    return may;
  }

  const change = (fields: Partial<ReminderSettings>) => setMoved((last) => ({ ...last, ...fields }));

  async function save() {
    if (!settings || !(await ensureSignedIn())) return;
    try {
      await saveReminders(settings, tables ?? []);
      // Who has left in the meantime hears of a failure only.
      if (!navigation.isFocused()) return;
      if (settings.enableReminder) await checkPermission();
      else toastSuccess(t('schedule.settings.saveSuccess'));
    } catch (error) {
      if (!handleSchoolNotSelectedError(error)) tellFailure(error, (error as Error).message || t('schedule.settings.saveFailed'));
    }
  }

  async function checkPermission() {
    if (await ensureNotificationPermission()) void initAndSavePushToken({ force: true });
    if ((await permission.check()) === 'granted') toastSuccess(t('schedule.settings.saveSuccess'));
    else offerSettings(t('common.success'), t('schedule.settings.notificationPermissionRequired'), t('common.confirm'));
  }

  const minutes = (count: number) => t('schedule.settings.reminderTimeFormat', { minutes: count });
  return (
    <Screen
      soft
      title={t('schedule.settings.reminderSettings')}
      state={{ ...kept, loading: kept.loading || known.loading, reload }}
      onRefresh={reload}
      headerRight={() => settings && <SaveAction title={t('common.save')} saving={isSaving} onPress={() => whileSaving(save)} />}
      contentStyle={{ gap: 24 }}
    >
      <Section title={t('schedule.settings.liveActivitySection')} note={t('schedule.settings.liveActivityNote')}>
        <SwitchRow
          label={t('schedule.settings.enableLiveActivity')}
          description={t('schedule.settings.enableLiveActivityDesc')}
          value={live.isEnabled}
          onChange={live.change}
        />
        <Fold open={live.isSupported && live.isEnabled && !live.isAvailable}>
          <PermissionRow
            icon="pulse"
            text={t('schedule.settings.liveActivityPermissionHint')}
            onPress={() => void openSettings()}
          />
        </Fold>
      </Section>

      {settings && (
        <Section title={t('schedule.settings.functionSettings')}>
          <SwitchRow
            label={t('schedule.settings.enableReminder')}
            description={t('schedule.settings.enableReminderDesc')}
            value={settings.enableReminder}
            onChange={async (isOn) => (await mayRing(isOn)) && change({ enableReminder: isOn })}
          />
          <Fold open={settings.enableReminder && permission.isMissing}>
            <PermissionRow
              icon="notifications-outline"
              text={t('schedule.settings.notificationPermissionHint')}
              onPress={() => void mayRing(true)}
            />
          </Fold>
          <Fold open={settings.enableReminder}>
            <WheelRow
              label={t('schedule.settings.reminderTime')}
              items={REMINDER_MINUTE_OPTIONS.map((value) => ({ value: value as number, label: minutes(value) }))}
              value={settings.reminderMinutes}
              text={minutes(settings.reminderMinutes)}
              onChange={(reminderMinutes) => change({ reminderMinutes })}
            />
          </Fold>
          <SwitchRow
            label={t('schedule.settings.enableTomorrowReminder')}
            description={t('schedule.settings.enableTomorrowReminderDesc')}
            value={settings.enableTomorrowReminder}
            onChange={async (isOn) => (await mayRing(isOn)) && change({ enableTomorrowReminder: isOn })}
          />
          <Fold open={settings.enableTomorrowReminder}>
            <TimeRow
              label={t('schedule.settings.tomorrowReminderTime')}
              value={settings.tomorrowReminderTime}
              onChange={(tomorrowReminderTime) => change({ tomorrowReminderTime })}
            />
          </Fold>
        </Section>
      )}

      <Section
        title={t('schedule.settings.tablePushSection')}
        hint={t('schedule.settings.tablePushSectionDesc')}
      >
        {tables?.map(({ id, tableName, isDefault, isOn = isDefault }) => (
          <SwitchRow
            key={id}
            label={isDefault ? `${tableName} ${t('schedule.settings.defaultTableBadge')}`.replace(' （', '（') : tableName}
            description={isDefault ? t('schedule.settings.tablePushDefaultDesc') : undefined}
            value={isOn}
            onChange={async (next) => (await mayRing(next)) && setMovedTables((last) => ({ ...last, [id]: next }))}
          />
        ))}
        {!tables && known.loading && (
          <FormRow label={t('common.loading')}>
            <Loading />
          </FormRow>
        )}
        {!tables && !known.loading && (
          <ValueRow label={t('common.loadFailed')} value={t('common.retry')} onPress={known.reload} />
        )}
      </Section>
    </Screen>
  );
}
