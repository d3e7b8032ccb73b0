import { ActivityIndicator, View } from 'react-native';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { TimetableColors } from '@/ui/timetable/look';
import type { Partner } from './use-partner';
import type { WeekView } from './use-week-view';
import { isViewKnown } from './weeks';

/** Below the tabs: what the colours of the view mean, or what is still on its way. */
export function ViewHint({ pair, shown, colors }: { pair: Partner; shown: WeekView; colors: TimetableColors }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { view, week } = shown;
  const text = [styles.text, { color: colors.header.primary }, colors.headerShadow];
  const sign = (name: IconName, color: string, label: string) => (
    <View style={styles.entry}>
      <Icon name={name} size={name === 'ellipse' ? 10 : 16} color={color} />
      <Text style={text}>{label}</Text>
    </View>
  );

  if (view !== 'mine' && pair.theirs.loading && !pair.theirs.data) {
    return (
      <View style={styles.line} role="status" aria-live="polite">
        <ActivityIndicator size="small" color={colors.header.primary} />
        <Text style={text}>{t('partner.loadingPartnerSchedule')}</Text>
      </View>
    );
  }
  if (!isViewKnown(view, pair)) return null;
  // Whoever hasn't entered their classes yet isn't free all week.
  if (view !== 'mine' && !pair.theirs.data?.courses.length) {
    const label = pair.partner?.nickname || t('profile.newUser');
    const fact = t('common.labelled', { label, value: t('schedule.noSchedule') });
    return <View style={styles.line}>{sign('information-circle-outline', colors.header.primary, fact)}</View>;
  }
  if (view === 'free') {
    return <View style={styles.line}>{sign('information-circle-outline', 'success', t('partner.freeHint', { week }))}</View>;
  }
  // These two are the same for everybody, whatever colours the pair has chosen.
  return (
    view === 'overlap' && (
      <View style={[styles.line, styles.legend]}>
        {sign('ellipse', '#FF4D4F', t('partner.overlapMine'))}
        {sign('ellipse', '#1677FF', t('partner.overlapPartner'))}
      </View>
    )
  );
}

const useStyles = makeStyles(() => ({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 34,
    paddingTop: 8,
    paddingHorizontal: 24,
  },
  legend: { gap: 24 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 8, flexShrink: 1 },
  text: { flexShrink: 1, fontSize: 13, lineHeight: 18 },
}));
