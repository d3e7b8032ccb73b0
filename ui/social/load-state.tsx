import { View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { LoadHint } from '@/ui/controls/load-hint';
import { Loading } from '@/ui/controls/loading';
import { Pressable } from '@/ui/controls/pressable';
import type { ScreenLoad } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { socialKindMeta, type SocialKind } from '@/utils/community/social-posts';

/** In place of posts that aren't there yet, in the kind's colour. */
export function LoadState({ state, text, kind = 'buddy' }: { state: ScreenLoad; text: string; kind?: SocialKind }) {
  return state.loading ? <Loading text={text} color={socialKindMeta[kind].accent} /> : <LoadHint state={state} />;
}

/** A line in place of a part that failed, or above what is still shown from before. A press tries again: no alert says it, too. */
export function FailedNote({ state: { error, renew } }: { state: { error?: unknown; renew: () => void } }) {
  const { t } = useLanguage();
  const styles = useStyles();
  if (!error) return null;
  const text = (error instanceof Error && error.message) || t('common.loadFailed');
  return (
    <Pressable label={`${text}, ${t('common.retry')}`} onPress={renew} style={styles.note}>
      <Icon name="refresh" size={18} color="textSecondary" />
      <View role="alert" aria-live="assertive" style={styles.text}>
        <Text variant="secondary">{text}</Text>
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  note: {
    minHeight: 48,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    backgroundColor: theme.fill,
  },
  text: { flex: 1 },
}));
