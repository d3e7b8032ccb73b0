import { View } from 'react-native';
import { useOwnProfile } from '@/ui/account/use-own-profile';
import { useFeed } from '@/ui/community/use-feed';
import { UserAvatar } from '@/ui/controls/avatar';
import { HintCard } from '@/ui/controls/hint-card';
import { useSaidTitle } from '@/ui/controls/said-title';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { AuthorPost } from '@/ui/social/author-post';
import { Hero } from '@/ui/social/hero';
import { FailedNote, LoadState } from '@/ui/social/load-state';
import { SocialPage } from '@/ui/social/social-page';
import {
  getPostSocialKind,
  getSocialPostMeta,
  isPostBySocialAuthor,
  isUserSocialAuthor,
} from '@/utils/community/social-posts';
import { useRouteParams } from '@/utils/shell/use-route-params';

const PARAMS = ['userId', 'author', 'handle', 'avatar', 'schoolName'] as const;

/** Whoever wrote a post or a reply, as far as these tell, with their other posts. */
export default function SocialUserProfileScreen() {
  const { t } = useLanguage();
  const styles = useStyles();
  const given = useRouteParams();
  const [userId, name, handle, avatar, schoolName] = PARAMS.map((param) => [given[param]].flat()[0]);
  const author = { id: userId, name, handle };

  const { profile, renew: renewProfile } = useOwnProfile();
  const me = isUserSocialAuthor(author, profile) ? profile : undefined;
  const shownName = me?.nickname || name || t('community.social.profile.defaultName');
  useSaidTitle(shownName);
  const school = me?.school_name || schoolName;
  const feed = useFeed();
  const posts = feed.data?.filter((post) => isPostBySocialAuthor(post, author));

  const sum = (count: 'likes' | 'comments') => posts?.reduce((total, { stats }) => total + (stats?.[count] || 0), 0);
  const totals = { posts: posts?.length, likes: sum('likes'), comments: sum('comments') };

  function renew() {
    feed.renew();
    void renewProfile();
  }

  return (
    <SocialPage onRefresh={renew} loading={feed.loading}>
      <Hero centred>
        <View style={styles.person}>
          <UserAvatar avatar={me?.avatar || avatar} nickname={me?.nickname || name} size={72} />
          <Text variant="display" role="heading" style={styles.name}>
            {shownName}
          </Text>
          <Text style={styles.school}>{getSocialPostMeta({ school_name: school, handle }) || '@Zendra'}</Text>
          <Text variant="secondary" style={styles.bio}>
            {me?.introduction?.trim() || t('community.social.profile.defaultBio')}
          </Text>
        </View>
        <View style={styles.totals}>
          {(['posts', 'likes', 'comments'] as const).map((total) => (
            <View key={total} style={styles.total}>
              <Text variant="title">{totals[total] ?? '–'}</Text>
              <Text variant="caption" numberOfLines={1} adjustsFontSizeToFit style={styles.word}>
                {t(`community.social.profile.stats.${total}`)}
              </Text>
            </View>
          ))}
        </View>
      </Hero>
      <View style={styles.heading}>
        <Text variant="heading" role="heading">
          {t('community.social.profile.postsTitle')}
        </Text>
        <Text variant="secondary" style={styles.place}>
          {school}
        </Text>
      </View>
      {!posts && <LoadState state={feed} text={t('community.social.profile.loading')} />}
      {posts && <FailedNote state={feed} />}
      {posts?.length === 0 && <HintCard picture="planet-outline" text={t('community.social.profile.empty')} />}
      {posts?.map((post, place) => <AuthorPost key={post.id} post={post} kind={getPostSocialKind(post, place)} />)}
    </SocialPage>
  );
}

const useStyles = makeStyles((theme) => ({
  person: { alignItems: 'center' },
  name: { maxWidth: '100%', marginTop: 8, textAlign: 'center' },
  school: { maxWidth: '100%', color: '#ffc56b', fontSize: 15, lineHeight: 22, textAlign: 'center' },
  bio: { marginTop: 4, textAlign: 'center' },
  totals: { flexDirection: 'row', gap: 8, marginTop: 16, marginHorizontal: -4 },
  total: {
    flex: 1,
    minWidth: 0,
    paddingVertical: 10,
    paddingHorizontal: 4,
    borderRadius: 12,
    alignItems: 'center',
    backgroundColor: 'rgba(255,255,255,0.07)',
  },
  word: { color: theme.textSecondary },
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12, marginTop: 8 },
  place: { flexShrink: 1, minWidth: 0, textAlign: 'right' },
}));
