import { router } from 'expo-router';
import { ActivityIndicator, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { UserAvatar } from '@/ui/controls/avatar';
import { BackButton } from '@/ui/controls/back-button';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { useSaidTitle } from '@/ui/controls/said-title';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { TimetableColors } from '@/ui/timetable/look';
import { WeekTitle } from '@/ui/timetable/week-title';
import type { Partner } from './use-partner';

interface PartnerHeaderProps {
  pair: Partner;
  /** Nothing while the timetable is unknown. */
  week?: number;
  name: string;
  colors: TimetableColors;
  titleSize: SharedValue<number>;
  onPickWeek: () => void;
  onLink: () => void;
  onUnlink: () => void;
}

export function PartnerHeader({ pair, week, name, colors, titleSize, onPickWeek, onLink, onUnlink }: PartnerHeaderProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { header, headerShadow, secondaryHeaderShadow } = colors;
  const { state, partner } = pair;
  useSaidTitle(t('partner.pageTitle'));
  const action = (icon: IconName, label: string, onPress: () => void) => (
    <Pressable label={label} onPress={onPress} style={styles.action}>
      <Icon name={icon} size={22} color={header.primary} style={headerShadow} />
    </Pressable>
  );
  return (
    <View style={styles.row}>
      <BackButton
        color={header.primary}
        onPress={() => (router.canGoBack() ? router.back() : router.replace('/(tabs)/schedule'))}
      />
      {week !== undefined && <WeekTitle week={week} colors={colors} size={titleSize} onPress={onPickWeek} />}
      <Text
        role="heading"
        aria-label={[t('partner.pageTitle'), name].filter(Boolean).join(', ')}
        numberOfLines={1}
        style={[styles.name, { color: header.secondary }, secondaryHeaderShadow]}
      >
        {name}
      </Text>
      {state === 'bound' && partner && (
        <>
          {action('color-palette-outline', t('partner.settingsTitle'), () => router.push('/partner/settings'))}
          <Pressable
            label={[partner.nickname, t('partner.unbindTitle')].filter(Boolean).join(', ')}
            onPress={onUnlink}
            style={styles.chipPlace}
          >
            <View style={styles.chip}>
              <UserAvatar avatar={partner.avatar} size={28} />
              <Text numberOfLines={1} style={styles.nickname}>
                {partner.nickname}
              </Text>
            </View>
          </Pressable>
        </>
      )}
      {state === 'not_bound' && action('link-outline', t('partner.startBind'), onLink)}
      {state === 'loading' && <ActivityIndicator size="small" color={header.primary} style={styles.action} />}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  row: { height: 52, flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 12 },
  name: { flex: 1, fontSize: 14, lineHeight: 20 },
  action: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  chipPlace: { height: 44, maxWidth: 120, justifyContent: 'center' },
  chip: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 4,
    paddingRight: 12,
    borderRadius: 18,
    backgroundColor: theme.brandSoft,
  },
  nickname: { flexShrink: 1, fontSize: 14, lineHeight: 20, fontWeight: '600', color: theme.brandText },
}));
