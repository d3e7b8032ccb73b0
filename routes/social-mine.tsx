import { useState } from 'react';
import { View } from 'react-native';
import { useOwnProfile } from '@/ui/account/use-own-profile';
import { useFeed } from '@/ui/community/use-feed';
import { UserAvatar } from '@/ui/controls/avatar';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { Hero } from '@/ui/social/hero';
import { FailedNote } from '@/ui/social/load-state';
import { Joinable, Published } from '@/ui/social/mine';
import { SocialPage } from '@/ui/social/social-page';
import { getOwnPosts, published } from '@/utils/community/feed';
import { useComeBack } from '@/utils/shell/use-come-back';
import { useLoad } from '@/utils/shell/use-load';

const TABS = ['published', 'ongoing'] as const;

/** What the student has posted, and what others look for company for. */
export default function SocialMineScreen() {
  const { t } = useLanguage();
  const styles = useStyles();
  const [tab, setTab] = useState<(typeof TABS)[number]>('published');
  const { profile, renew: renewProfile } = useOwnProfile();
  const own = useLoad(getOwnPosts, [], { needsAccount: true });
  const feed = useFeed();
  useComeBack(own.renew, published.useValue(({ count }) => count));

  const shown = tab === 'published' ? own : feed;

  function renew() {
    own.renew();
    feed.renew();
    void renewProfile();
  }

  return (
    <SocialPage label={t('community.social.mine.title')} onRefresh={renew} loading={own.loading || feed.loading}>
      <Hero>
        <View style={styles.hero}>
          <UserAvatar avatar={profile?.avatar} nickname={profile?.nickname || t('community.home.defaultMe')} size={56} />
          <View style={styles.texts}>
            <Text variant="title" role="heading">
              {t('community.social.mine.title')}
            </Text>
            <Text variant="secondary">{t('community.social.mine.subtitle')}</Text>
          </View>
        </View>
      </Hero>
      <View role="tablist" style={styles.tabs}>
        {TABS.map((one) => (
          <Pressable
            key={one}
            role="tab"
            label={t(`community.social.mine.tabs.${one}`)}
            selected={one === tab}
            onPress={() => setTab(one)}
            style={[styles.tab, one === tab && styles.chosen]}
          >
            <Text variant="label" style={[styles.tabText, one === tab && styles.chosenText]}>
              {t(`community.social.mine.tabs.${one}`)}
            </Text>
          </Pressable>
        ))}
      </View>
      {shown.data && <FailedNote state={shown} />}
      {tab === 'published' ? <Published own={own} /> : <Joinable feed={feed} user={profile} />}
    </SocialPage>
  );
}

const useStyles = makeStyles((theme) => ({
  hero: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  texts: { flex: 1, gap: 2 },
  tabs: { flexDirection: 'row', gap: 8 },
  tab: {
    flex: 1,
    minHeight: 44,
    paddingHorizontal: 8,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.08)',
  },
  chosen: { backgroundColor: '#f3f6fb' },
  tabText: { color: theme.textSecondary, textAlign: 'center', fontWeight: '600' },
  chosenText: { color: theme.background },
}));
