import { router } from 'expo-router';
import { View } from 'react-native';
import type { CommunityPost } from '@/api/community';
import { UserAvatar } from '@/ui/controls/avatar';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { getSocialPostMeta } from '@/utils/community/social-posts';

/** Who wrote a post or a reply. */
export type Author = Pick<CommunityPost, 'author' | 'author_id' | 'handle' | 'avatar' | 'school_name'>;

export function openAuthor({ author_id, author, handle, avatar, school_name }: Author) {
  const params = { userId: author_id, author, handle, avatar, schoolName: school_name };
  router.navigate({ pathname: '/social-user-profile', params });
}

interface AuthorRowProps {
  of: Author;
  /** How long ago it was written. */
  time?: string;
  size?: number;
  /** Whether a press opens the author's page; an arrow can say so. */
  leads?: boolean | 'with arrow';
}

const useWords = ({ author, ...of }: Author) => {
  const { t } = useLanguage();
  return { name: author || t('community.social.profile.defaultName'), place: getSocialPostMeta(of) };
};

/** Name and school. */
export function AuthorLines({ of, time, arrow = false }: Pick<AuthorRowProps, 'of' | 'time'> & { arrow?: boolean }) {
  const styles = useStyles();
  const { name, place } = useWords(of);
  return (
    <View style={styles.texts}>
      <View style={styles.line}>
        <Text variant="label" numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {arrow && <Icon name="chevron-forward" size={14} color="textHint" />}
      </View>
      <View style={styles.about}>
        {!!place && (
          <Text variant="caption" numberOfLines={1} style={[styles.quiet, styles.place]}>
            {place}
          </Text>
        )}
        {!!time && <Text variant="caption" style={[styles.quiet, styles.time]}>{place ? ` · ${time}` : time}</Text>}
      </View>
    </View>
  );
}

/** Face, name and school. */
export function AuthorRow({ of, time, size = 40, leads = false }: AuthorRowProps) {
  const styles = useStyles();
  const { name, place } = useWords(of);
  const content = (
    <>
      <UserAvatar avatar={of.avatar} nickname={of.author} size={size} />
      <AuthorLines of={of} time={time} arrow={leads === 'with arrow'} />
    </>
  );
  if (!leads) return <View style={styles.row}>{content}</View>;
  // Read aloud, a school in one word can't be understood.
  const spoken = [name, of.school_name?.trim() || place, time];
  return (
    <Pressable label={spoken.filter(Boolean).join(', ')} style={styles.row} onPress={() => openAuthor(of)}>
      {content}
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  row: { flexGrow: 1, flexShrink: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 10 },
  texts: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  name: { flexShrink: 1, fontWeight: '600' },
  about: { flexDirection: 'row' },
  quiet: { color: theme.textSecondary },
  /** A long name gives way to the time. */
  place: { flexShrink: 1 },
  time: { flexShrink: 0 },
}));
