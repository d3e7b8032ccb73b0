import { router, type Href } from 'expo-router';
import { useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useOwnProfile } from '@/ui/account/use-own-profile';
import { UserAvatar } from '@/ui/controls/avatar';
import { Icon } from '@/ui/controls/icon';
import { Menu, MenuItem } from '@/ui/controls/menu';
import { Pressable } from '@/ui/controls/pressable';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { SoftGround } from '@/ui/controls/soft-ground';
import { AndroidTabBlurTarget } from '@/ui/controls/tab-bar';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { useStartup } from '@/ui/providers/startup';
import { makeStyles } from '@/ui/providers/styles';
import { useUnreadCount } from '@/ui/providers/unread-count';
import { ensureSignedIn } from '@/utils/account/access';
import { getStoreReviewUrl, hasManualRated, requestManualReview } from '@/utils/account/store-review';
import { confirm, toastError } from '@/utils/dialogs';
import { signInAndReturn } from '@/utils/http/session';

export default function ProfileScreen() {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { showExplorePage } = useStartup();
  const { count } = useUnreadCount();
  const { profile, reload } = useOwnProfile();
  /** Nothing until the phone has been asked. */
  const [hasRated, setHasRated] = useState<boolean>();

  useEffect(() => {
    hasManualRated().then(setHasRated, () => setHasRated(false));
  }, []);

  const open = (page: Href) => () => router.navigate(page);
  /** Pages of an account; a guest is led to sign in first. */
  const openOwn = (page: Href) => async () => {
    // The server may have ended a session that the phone still remembers.
    if (profile === null) signInAndReturn();
    else if (await ensureSignedIn({ silent: true })) router.navigate(page);
  };
  const school = [profile?.school_name, profile?.enrollment_year].filter(Boolean).join(' · ');

  async function rate() {
    const question = { title: t('profile.rateAppTitle'), message: t('profile.rateAppMessage') };
    if (!(await confirm({ ...question, confirmText: t('profile.rateApp') }))) return;
    const { rated } = await requestManualReview();
    if (rated) setHasRated(true);
    else toastError(t('common.operationFailed'));
  }

  return (
    <AndroidTabBlurTarget currentRoute="profile" style={styles.screen}>
      <SoftGround />
      <ScrollView
        contentContainerStyle={[styles.content, { paddingTop: insets.top + 4, paddingBottom: insets.bottom + 80 }]}
        refreshControl={<PullToRefresh onRefresh={reload} top={insets.top} />}
      >
        <View style={styles.header}>
          <Text variant="display" role="heading">
            {t('profile.title')}
          </Text>
          <Pressable
            label={count ? `${t('profile.notifications')}, ${count}` : t('profile.notifications')}
            onPress={openOwn('/messages')}
            style={styles.messages}
          >
            <Icon name="chatbubble-ellipses-outline" size={24} color="text" />
            {count > 0 && (
              <View style={styles.badge}>
                <Text style={styles.badgeText} maxFontSizeMultiplier={1}>
                  {count > 99 ? '99+' : count}
                </Text>
              </View>
            )}
          </Pressable>
        </View>

        <Pressable
          label={profile ? `${profile.nickname || t('profile.newUser')}, ${t('profile.editProfile')}` : t('profile.goLogin')}
          onPress={openOwn('/profile-complete')}
          style={[styles.card, styles.person]}
        >
          <UserAvatar key={profile?.avatar} avatar={profile?.avatar} size={70} />
          {profile !== undefined && (
            <View style={styles.texts}>
              <Text variant="title" numberOfLines={2}>
                {profile ? profile.nickname || t('profile.newUser') : t('profile.loginFirst')}
              </Text>
              <Text variant="secondary" numberOfLines={3}>
                {profile ? profile.introduction || t('profileComplete.bioPlaceholder') : t('profile.loginTip')}
              </Text>
            </View>
          )}
          <Icon name="chevron-forward" size={18} color="textHint" />
        </Pressable>

        <Menu>
          <MenuItem
            icon="sparkles"
            color="#f59e0b"
            title={t('profile.contributionPoints')}
            value={profile === undefined ? undefined : (profile?.contribution_points ?? 0)}
            onPress={openOwn('/my-documents?tab=contribution')}
          />
          <MenuItem
            icon="school"
            color="#1677ff"
            title={t('schoolInfo.title')}
            value={profile === undefined ? undefined : school || t('schoolInfo.unverified')}
            onPress={openOwn('/school-info')}
          />
          {!showExplorePage && (
            <MenuItem
              icon="compass"
              color="#14b8a6"
              title={t('explore.title')}
              value={t('profile.exploreDesc')}
              onPress={open('/explore-entry')}
            />
          )}
          <MenuItem
            icon="notifications"
            color="#f43f5e"
            title={t('schedule.settings.reminderSettings')}
            value={t('schedule.settings.reminderSettingsDesc')}
            onPress={open('/notification-settings')}
          />
          <MenuItem
            icon="settings"
            color="#7c8494"
            title={t('profile.settings')}
            value={t('profile.settingsDesc')}
            onPress={open('/settings')}
          />
          {hasRated === false && getStoreReviewUrl() && (
            <MenuItem
              icon="star"
              color="#a855f7"
              title={t('profile.rateApp')}
              value={t('profile.rateAppDesc')}
              onPress={rate}
            />
          )}
        </Menu>
      </ScrollView>
    </AndroidTabBlurTarget>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { backgroundColor: theme.background },
  content: { flexGrow: 1, paddingHorizontal: 16, gap: 16, width: '100%', maxWidth: 720, alignSelf: 'center' },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  messages: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  badge: {
    position: 'absolute',
    top: 2,
    left: 22,
    minWidth: 18,
    height: 18,
    paddingHorizontal: 5,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.dangerFill,
  },
  badgeText: { color: theme.onBrand, fontSize: 11, lineHeight: 14, fontWeight: '700' },
  card: { backgroundColor: theme.card, borderRadius: 16 },
  person: { flexDirection: 'row', alignItems: 'center', gap: 16, padding: 16 },
  texts: { flex: 1, gap: 4 },
}));
