import { router } from 'expo-router';
import { useState } from 'react';
import { Fold } from '@/ui/controls/fold';
import { Section, SwitchRow, WheelRow } from '@/ui/controls/form';
import { Screen } from '@/ui/controls/screen';
import { TimeRow } from '@/ui/controls/time-row';
import { ensureNotificationPermission, offerSettings } from '@/ui/notifications/ensure-permission';
import { PermissionRow } from '@/ui/notifications/permission-row';
import { useLiveStatus } from '@/ui/notifications/use-live-status';
import { usePermission } from '@/ui/notifications/use-permission';
import { useLanguage } from '@/ui/providers/language';
import { ensureScheduleAccess } from '@/ui/timetable/tab/access';
import { toastError, toastSuccess } from '@/utils/dialogs';
import { useSessionNumber } from '@/utils/http/session';
import { initAndSavePushToken } from '@/utils/notifications/push-registration';
import { REMINDER_MINUTE_OPTIONS, type ReminderSettings } from '@/utils/notifications/reminder-settings';
import { loadReminders, readReminders, saveReminders } from '@/utils/notifications/reminders';
import { isChanged, useLeaveQuestion } from '@/utils/shell/leave-question';
import { useLeftForm } from '@/utils/shell/left-forms';
import { openSettings } from '@/utils/shell/open-settings';
import { useAttempt } from '@/utils/shell/use-attempt';
import { useLoad } from '@/utils/shell/use-load';
import { sharesName } from '@/utils/timetable/table-list';

/** What the server reminds the student of. It sends every reminder; nothing rings by the phone alone. */
export default function NotificationSettingsScreen() {
  const { t, currentLanguage } = useLanguage();
  const session = useSessionNumber();
  /** Shown until the server has answered, and when it can't. */
  const kept = useLoad(readReminders, [session]);
  const said = useLoad(loadReminders, [session, currentLanguage]);
  const live = useLiveStatus();
  const permission = usePermission(() => void live.refresh());

  const left = useLeftForm<{ moved: Partial<ReminderSettings>; movedTables: Record<string, boolean> }>();
  /** What the student has moved since; it lies over whatever the server says late. */
  const [moved, setMoved] = useState(left.typed?.moved ?? {});
  const [movedTables, setMovedTables] = useState(left.typed?.movedTables ?? {});
  const known = said.data ?? kept.data;
  const settings = known && { ...known.settings, ...moved };
  const tables = known?.tables.map((table) => ({ ...table, isOn: movedTables[table.id] ?? table.isOn })) ?? [];
  const [isSaving, attempt] = useAttempt(t('schedule.settings.saveFailed'), () => left.reopen({ moved, movedTables }));
  const hasChanges = !!known && isChanged([known.settings, known.tables], [settings, tables]);

  function forgetMoves() {
    setMoved({});
    setMovedTables({});
  }

  function reload() {
    // What is being saved stays until the server has said yes.
    if (!isSaving) forgetMoves();
    said.reload();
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

  async function checkPermission() {
    if (await ensureNotificationPermission()) void initAndSavePushToken({ force: true });
    if ((await permission.check()) === 'granted') toastSuccess(t('schedule.settings.saveSuccess'));
    else offerSettings(t('common.success'), t('schedule.settings.notificationPermissionRequired'), t('common.confirm'));
  }

  const save = (isLeaving = false) =>
    attempt(async (isHere) => {
      // Without a table there may be no school yet, which has to come first.
      if (!settings || !(await ensureScheduleAccess(tables.length === 0))) return;
      const isSent = await saveReminders({ settings, tables }, movedTables).catch((error) => {
        // A table may have been deleted elsewhere: the next try goes to those that are there.
        said.renew();
        throw error;
      });
      kept.change(() => ({ settings, tables }));
      said.change(() => ({ settings, tables }));
      forgetMoves();
      // Who has left in the meantime hears of a failure only.
      if (!isSent) toastError(t('schedule.settings.saveError'));
      else if (isHere() && settings.enableReminder) await checkPermission();
      else if (isHere()) toastSuccess(t('schedule.settings.saveSuccess'));
      if (isLeaving && isHere()) router.back();
    });
  useLeaveQuestion(hasChanges && !isSaving, () => save(true));

  const minutes = (count: number) => t('schedule.settings.reminderTimeFormat', { minutes: count });
  return (
    <Screen
      soft
      title={t('schedule.settings.reminderSettings')}
      state={{ ...said, data: known, reload }}
      onRefresh={reload}
      save={settings && { title: t('common.save'), saving: isSaving, onPress: () => save() }}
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

      {tables.length > 0 && (
        <Section title={t('schedule.settings.tablePushSection')} hint={t('schedule.settings.tablePushSectionDesc')}>
          {tables.map(({ id, tableName, semester, isDefault, isOn }) => (
            <SwitchRow
              key={id}
              label={isDefault ? `${tableName} ${t('schedule.settings.defaultTableBadge')}`.replace(' （', '（') : tableName}
              description={
                isDefault
                  ? t('schedule.settings.tablePushDefaultDesc')
                  : sharesName(tables, { id, tableName })
                    ? semester
                    : undefined
              }
              value={isOn}
              onChange={async (next) => (await mayRing(next)) && setMovedTables((last) => ({ ...last, [id]: next }))}
            />
          ))}
        </Section>
      )}
    </Screen>
  );
}
