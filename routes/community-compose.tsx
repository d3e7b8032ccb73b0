import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useState } from 'react';
import { ActivityIndicator, Platform, View } from 'react-native';
import { communityApi, type PostMode } from '@/api/community';
import { useOwnProfile } from '@/ui/account/use-own-profile';
import { ModeSwitch } from '@/ui/community/mode-switch';
import { FloatingPage, RoundSign } from '@/ui/community/floating-page';
import { PictureTiles } from '@/ui/community/picture-tiles';
import { TopicPicker } from '@/ui/community/topic-picker';
import { useFloating } from '@/ui/community/use-floating';
import { UserAvatar } from '@/ui/controls/avatar';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { canPublish, getComposerHandle, getPreset, MAX_PICTURES, MAX_TEXT } from '@/utils/community/compose';
import { getOwnPosts, published } from '@/utils/community/feed';
import { normalizeSocialKind } from '@/utils/community/social-posts';
import { confirm } from '@/utils/dialogs';
import { usePictures, type Picture } from '@/utils/files/use-pictures';
import { createOnce, type Once } from '@/utils/http/lost-answer';
import { signInAndReturn, tokenManager } from '@/utils/http/session';
import { useLeaveQuestion } from '@/utils/shell/leave-question';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useAttempt } from '@/utils/shell/use-attempt';
import { useLoad } from '@/utils/shell/use-load';
import { whenInFront } from '@/utils/shell/when-in-front';

interface Draft {
  mode: PostMode;
  text: string;
  topics: string[];
  pictures: Picture[];
  once: Once;
}

export default function CommunityComposeScreen() {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const { side, height, lift, tile } = useFloating();
  const navigation = useNavigation();
  const { kind } = useLocalSearchParams<{ kind?: string }>();
  const preset = getPreset(normalizeSocialKind(kind));
  const { profile } = useOwnProfile();

  const { typed, reopen } = useLeftForm<Draft>();
  const [mode, setMode] = useState(typed?.mode ?? preset.mode);
  const [text, setText] = useState(typed?.text ?? '');
  const [topics, setTopics] = useState(typed?.topics ?? [preset.topic]);
  const { pictures, canAdd, isUploading, pick, takePhoto, remove } = usePictures({
    most: MAX_PICTURES,
    type: 'community',
    quality: 0.82,
    refused: { album: 'community.compose.albumPermission', camera: 'community.compose.cameraPermission' },
    first: typed?.pictures,
  });
  const isFull = !canAdd || isUploading;
  const own = useLoad(getOwnPosts, [], { needsAccount: true });
  const [once] = useState(() => typed?.once ?? createOnce());
  const [publishing, attempt] = useAttempt({ title: t('community.compose.publishFailed') }, () =>
    reopen({ mode, text, topics, pictures, once }),
  );
  const isReady = canPublish(text, pictures);
  useLeaveQuestion(!publishing && (!!text.trim() || pictures.length > 0));

  async function hasAccount() {
    if (await tokenManager.getToken()) return true;
    const question = {
      title: t('common.info'),
      message: t('community.compose.loginRequired'),
      confirmText: t('community.compose.goLogin'),
    };
    if (await confirm(question)) signInAndReturn();
    return false;
  }

  const publish = () =>
    attempt(async () => {
      if (!isReady || !(await hasAccount())) return;
      const content = text.trim();
      const images = pictures.map(({ url = '' }, order) => ({ url, order }));
      await once({
        write: () => communityApi.createPost({ content, mode, images, topics }),
        list: getOwnPosts,
        before: own.data,
        idOf: (post) => post.id,
        isIt: (post) => (post.body ?? '') === content && (post.images?.length ?? 0) === images.length,
      });
      published.set({ count: published.get().count + 1 });
      // Below another page it waits for the way back: else it would stand there ready to be published once more.
      await new Promise<void>((isBack) => whenInFront(navigation, isBack));
      // Opened again after a failure, the page lies above any other: the plaza shows that it worked.
      if (router.canGoBack() && !typed) router.back();
      else router.replace('/community');
    });

  /** A picture is uploaded as soon as it is picked, which a guest can't. */
  const add = async (choose: () => unknown) => (await hasAccount()) && choose();

  const dashed = { width: tile, height: tile, borderRadius: Math.round(tile * 0.14) };

  return (
    <FloatingPage
      greeting={t('community.compose.greeting')}
      title={t('community.compose.title')}
      corner={<RoundSign icon="ellipsis-horizontal" />}
      still={publishing}
      floating={
        <View style={[styles.publishing, { right: side, bottom: lift, borderRadius: height / 2 }]}>
          <Pressable
            label={t('community.compose.publish')}
            disabled={!isReady || publishing}
            aria-busy={publishing}
            onPress={publish}
            style={[styles.publish, { height, borderRadius: height / 2 }, isReady ? styles.floating : styles.idle]}
          >
            {publishing ? (
              <ActivityIndicator size="small" color={theme.onBrand} />
            ) : (
              <Icon name="send" size={Math.round(height * 0.32)} color="onBrand" />
            )}
            <Text variant="heading" maxFontSizeMultiplier={1.3} style={styles.publishText}>
              {t('community.compose.publish')}
            </Text>
          </Pressable>
        </View>
      }
    >
      <ModeSwitch mode={mode} onChange={setMode} />
      <View style={styles.author}>
        <UserAvatar avatar={profile?.avatar} nickname={profile?.nickname} size={48} />
        <View style={styles.names}>
          <Text variant="heading" numberOfLines={1}>
            {profile?.nickname || t('community.compose.defaultAuthor')}
          </Text>
          <Text variant="secondary" numberOfLines={1}>
            {getComposerHandle(profile ?? undefined)}
          </Text>
        </View>
        <View style={styles.visibility}>
          <Icon name="earth" size={15} color="textSecondary" />
          <Text variant="secondary">{t('community.compose.visibilityPublic')}</Text>
        </View>
      </View>

      <View style={styles.editor}>
        <TextInput
          label={t('community.compose.contentPlaceholder')}
          placeholder={t('community.compose.contentPlaceholder')}
          value={text}
          onChangeText={setText}
          multiline
          scrollEnabled={false}
          style={[styles.text, growing]}
        />
        <View style={styles.footer}>
          <Text style={[styles.counter, text.length > MAX_TEXT && styles.tooLong]}>
            {text.length}/{MAX_TEXT}
          </Text>
          <PickButton icon="image-outline" label={t('schedule.settings.chooseFromGallery')} disabled={isFull} onPress={() => add(pick)} />
          <View aria-hidden style={styles.place}>
            <Icon name="location-outline" size={22} color="textSecondary" />
          </View>
        </View>
      </View>

      <View style={styles.row}>
        <PickButton
          icon="images-outline"
          label={t('schedule.settings.chooseFromGallery')}
          disabled={isFull}
          onPress={() => add(pick)}
          tile={dashed}
        />
        <PickButton
          icon="camera-outline"
          label={t('schedule.settings.takePhoto')}
          disabled={isFull}
          onPress={() => add(takePhoto)}
          tile={dashed}
        />
      </View>
      {pictures.length > 0 && <PictureTiles pictures={pictures} onRemove={remove} />}

      <Text variant="heading" role="heading">
        {t('community.compose.topics')}
      </Text>
      <TopicPicker topics={topics} onChange={setTopics} />
    </FloatingPage>
  );
}

/** The field grows with its text; a browser has to be asked for that. */
const growing = Platform.OS === 'web' && ({ fieldSizing: 'content' } as object);

interface PickButtonProps {
  icon: IconName;
  label: string;
  disabled: boolean;
  onPress: () => void;
  /** The measures of an empty place for pictures; without them it is a mere sign. */
  tile?: object;
}

function PickButton({ icon, label, disabled, onPress, tile }: PickButtonProps) {
  const styles = useStyles();
  return (
    <Pressable
      label={label}
      disabled={disabled}
      onPress={onPress}
      style={[tile ? [styles.tile, tile] : styles.place, disabled && styles.idle]}
    >
      <Icon name={icon} size={tile ? 28 : 22} color="textSecondary" />
    </Pressable>
  );
}

const useStyles = makeStyles((theme) => ({
  author: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  names: { flex: 1 },
  visibility: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 14,
    backgroundColor: theme.card,
  },
  editor: { paddingHorizontal: 16, paddingTop: 12, borderRadius: 16, backgroundColor: theme.card },
  text: { minHeight: 76, fontSize: 16, lineHeight: 25, textAlignVertical: 'top' },
  footer: { flexDirection: 'row', alignItems: 'center', marginRight: -8 },
  counter: { flex: 1, color: theme.textHint, fontSize: 13, lineHeight: 18 },
  tooLong: { color: theme.danger },
  place: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', gap: 10 },
  tile: { borderWidth: 1, borderStyle: 'dashed', borderColor: theme.textHint, alignItems: 'center', justifyContent: 'center' },
  /** Hides what scrolls below the pale button. */
  publishing: { position: 'absolute', backgroundColor: theme.background },
  publish: {
    paddingHorizontal: 26,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    backgroundColor: theme.brandFill,
  },
  floating: { boxShadow: '0 8px 20px rgba(16, 106, 238, 0.3)' },
  idle: { opacity: 0.52 },
  publishText: { color: theme.onBrand },
}));
