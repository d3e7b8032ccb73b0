import { useState } from 'react';
import { View } from 'react-native';
import Animated from 'react-native-reanimated';
import type { CommunityPost } from '@/api/community';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { formatCompactCount } from '@/utils/community/compact-count';

/** Likes, replies and views; the heart is pressed to like the post. */
export function PostActions({ post: { liked = false, stats = {} }, onLike }: { post: CommunityPost; onLike: () => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { likes = 0, comments = 0, views = 0 } = stats;
  return (
    <View style={styles.actions}>
      <PostAction
        icon={liked ? 'heart' : 'heart-outline'}
        count={likes}
        label={t('community.social.stats.likes', { count: likes })}
        active={liked}
        onPress={onLike}
      />
      <PostAction icon="chatbubble-outline" count={comments} label={t('community.social.stats.comments', { count: comments })} />
      <PostAction icon="eye-outline" count={views} label={t('community.social.stats.views', { count: views })} />
    </View>
  );
}

interface PostActionProps {
  icon: IconName;
  count: number;
  /** The count in words. */
  label: string;
  active?: boolean;
  onPress?: () => void;
}

function PostAction({ icon, count, label, active = false, onPress }: PostActionProps) {
  const { currentLanguage } = useLanguage();
  const styles = useStyles();
  const [isHeld, hold] = useState(false);
  const content = (
    <>
      <Animated.View style={[styles.disc, growing, active && styles.active, { transform: [{ scale: isHeld ? 1.2 : 1 }] }]}>
        <Icon name={icon} size={12} color="#fff" />
      </Animated.View>
      <Text variant="secondary">{formatCompactCount(count, currentLanguage)}</Text>
    </>
  );
  if (!onPress) {
    return (
      <View accessible aria-label={label} role="img" style={styles.action}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      label={label}
      role="checkbox"
      checked={active}
      onPress={onPress}
      onPressIn={() => hold(true)}
      onPressOut={() => hold(false)}
      style={styles.action}
    >
      {content}
    </Pressable>
  );
}

const growing = { transitionProperty: 'transform', transitionDuration: '80ms' } as const;

const useStyles = makeStyles((_, isDark) => ({
  /** What is pressed reaches further than what is seen. */
  actions: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 20, marginVertical: -6 },
  action: { minWidth: 44, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 7 },
  disc: {
    width: 22,
    height: 22,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: isDark ? '#636368' : '#7B8496',
  },
  active: { backgroundColor: '#FF5B7A' },
}));
