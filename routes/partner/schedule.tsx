import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { partnerApi } from '@/api/partner';
import { HintCard } from '@/ui/controls/hint-card';
import { LoadHint } from '@/ui/controls/load-hint';
import { Loading } from '@/ui/controls/loading';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { PartnerHeader } from '@/ui/partner/header';
import { LinkSheet, useLeftCode } from '@/ui/partner/link-sheet';
import { findPartner, usePartner } from '@/ui/partner/use-partner';
import { useWeekView } from '@/ui/partner/use-week-view';
import { ViewHint } from '@/ui/partner/view-hint';
import { ViewTabs } from '@/ui/partner/view-tabs';
import { isViewKnown, Weeks } from '@/ui/partner/weeks';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { BackgroundLayer } from '@/ui/timetable/background-layer';
import { getTimetableColors } from '@/ui/timetable/look';
import { ScheduleWeekPickerModal } from '@/ui/timetable/schedule-week-picker-modal';
import { ThisWeekButton } from '@/ui/timetable/this-week-button';
import { dipTitle } from '@/ui/timetable/week-title';
import { ensureSignedIn } from '@/utils/account/access';
import { confirm, toastSuccess } from '@/utils/dialogs';
import { savedOrFound } from '@/utils/http/lost-answer';
import { toUserSettings } from '@/utils/partner/look';
import { useAttempt } from '@/utils/shell/use-attempt';

/** Two students, one week. */
export default function PartnerScheduleScreen() {
  const { t } = useLanguage();
  const { isDark } = useTheme();
  const top = useStableTopInset();
  const { height } = useWindowDimensions();
  const pair = usePartner();
  const shown = useWeekView(pair);
  const titleSize = useSharedValue(1);
  const [pagesTop, setPagesTop] = useState(0);
  const leftCode = useLeftCode();
  const [sheet, openSheet] = useState<'weeks' | 'link' | undefined>(leftCode.typed && 'link');
  const [, attempt] = useAttempt(t('partner.unbindFailed'));

  const { state, partner, look } = pair;
  const { table } = shown;
  // The pair may have a name of its own for the week; until that is known, no other one flashes up.
  const tableName = state === 'loading' ? '' : table.tableName || table.semester || '';
  const settings = toUserSettings(look, shown.view);
  const colors = getTimetableColors(settings, true, isDark);
  const close = () => openSheet(undefined);
  // Here or on the other phone, the code has been typed in.
  if (state === 'bound' && sheet === 'link') close();

  function jump(turn: () => void) {
    turn();
    dipTitle(titleSize);
  }

  async function link() {
    if (await ensureSignedIn()) openSheet('link');
  }

  const unlink = () =>
    attempt(async (isHere) => {
      const isMeant = await confirm({
        title: t('partner.unbindTitle'),
        message: t('partner.unbindConfirm', { name: partner?.nickname || t('profile.newUser') }),
        confirmText: t('partner.unbind'),
        destructive: true,
      });
      if (!isMeant) return;
      // The other student may have been quicker.
      await savedOrFound(partnerApi.unbindPartner(), async () => ((await findPartner()).partner ? undefined : true));
      pair.setPartner(undefined);
      if (isHere()) toastSuccess(t('partner.unbindSuccess'));
    });

  return (
    <View style={{ flex: 1 }}>
      <BackgroundLayer
        settings={settings}
        tableId="partner_schedule"
        pagesTop={state === 'bound' && isViewKnown(shown.view, pair) ? pagesTop : height}
        strength={look.tableBackgroundAlpha}
      />
      <View style={{ flex: 1, paddingTop: top }}>
        <PartnerHeader
          pair={pair}
          week={shown.hasWeeks ? shown.week : undefined}
          name={look.scheduleName?.trim() || tableName}
          colors={colors}
          titleSize={titleSize}
          onPickWeek={() => openSheet('weeks')}
          onLink={link}
          onUnlink={unlink}
        />
        {state === 'loading' && <Loading />}
        {state === 'failed' && <LoadHint state={pair.link} />}
        {state === 'not_bound' && (
          <HintCard
            picture="people"
            text={t('partner.notBoundTitle')}
            hint={t('partner.notBoundDesc')}
            action={{ title: t('partner.startBind'), icon: 'link-outline', onPress: link }}
          />
        )}
        {state === 'bound' && (
          <>
            <ViewTabs view={shown.view} onChange={shown.changeView} />
            <ViewHint pair={pair} shown={shown} colors={colors} />
            <View style={{ flex: 1 }} onLayout={({ nativeEvent: { layout } }) => setPagesTop(layout.y)}>
              <Weeks pair={pair} shown={shown} />
            </View>
            <ThisWeekButton
              isAway={shown.week !== shown.thisWeek && isViewKnown(shown.view, pair)}
              onPress={() => jump(shown.turnToToday)}
            />
          </>
        )}
      </View>

      <ScheduleWeekPickerModal
        visible={sheet === 'weeks'}
        startDate={table.startDate}
        weekStartsOn={table.weekStartsOn}
        maxWeek={shown.maxWeek}
        week={shown.week}
        partner={pair.theirs.data?.table}
        onConfirm={(week) => {
          close();
          jump(() => shown.turnToWeek(week));
        }}
        onClose={close}
      />
      <LinkSheet
        visible={sheet === 'link'}
        left={leftCode}
        onClose={close}
        onMayBeLinked={pair.link.renew}
        onLinked={pair.setPartner}
      />
    </View>
  );
}
