import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useState } from 'react';
import { ActivityIndicator, Platform, View } from 'react-native';
import { communityApi, type CreatePostBody } from '@/api/community';
import { useOwnProfile } from '@/ui/account/use-own-profile';
import { ModeSwitch } from '@/ui/community/mode-switch';
import { FloatingPage, RoundSign } from '@/ui/community/floating-page';
import { PictureTiles } from '@/ui/community/picture-tiles';
import { TopicPicker } from '@/ui/community/topic-picker';
import { useFloating } from '@/ui/community/use-floating';
import { usePictures } from '@/ui/community/use-pictures';
import { UserAvatar } from '@/ui/controls/avatar';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { canPublish, getComposerHandle, getPreset, MAX_TEXT } from '@/utils/community/compose';
import { normalizeSocialKind } from '@/utils/community/social-posts';
import { Alert, confirm } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { isSignedOut, signInAndReturn, tokenManager } from '@/utils/http/session';
import { useBusy } from '@/utils/shell/use-busy';

export default function CommunityComposeScreen() {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const navigation = useNavigation();
  const { margin, height, lift, tile } = useFloating();
  const { kind } = useLocalSearchParams<{ kind?: string }>();
  const preset = getPreset(normalizeSocialKind(kind));
  const { profile } = useOwnProfile();

  const [mode, setMode] = useState(preset.mode);
  const [text, setText] = useState('');
  const [topics, setTopics] = useState([preset.topic]);
  const { pictures, isFull, pick, takePhoto, remove } = usePictures();
  const [publishing, whilePublishing] = useBusy();
  const isReady = canPublish(text, pictures);

  const publish = () =>
    whilePublishing(async () => {
      if (!isReady) return;
      if (!(await tokenManager.getToken())) return askToSignIn();
      const images = pictures.map(({ url = '' }, order) => ({ url, order }));
      const failure = await send({ content: text.trim(), mode, images, topics });
      // Who has gone back meanwhile isn't led back once more.
      if (!navigation.isFocused() || isSignedOut(failure)) return;
      if (failure) Alert.alert(t('community.compose.publishFailed'), failure.message || t('common.tryAgainLater'));
      else if (router.canGoBack()) router.back();
      else router.replace('/community');
    });

  async function askToSignIn() {
    const question = {
      title: t('common.info'),
      message: t('community.compose.loginRequired'),
      confirmText: t('community.compose.goLogin'),
    };
    if (await confirm(question)) signInAndReturn();
  }

  const dashed = { width: tile, height: tile, borderRadius: Math.round(tile * 0.14) };

  return (
    <FloatingPage
      greeting={t('community.compose.greeting')}
      title={t('community.compose.title')}
      corner={<RoundSign icon="ellipsis-horizontal" />}
      floating={
        <View style={[styles.publishing, { right: margin, bottom: lift, borderRadius: height / 2 }]}>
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
          <PickButton icon="image-outline" label={t('schedule.settings.chooseFromGallery')} disabled={isFull} onPress={pick} />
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
          onPress={pick}
          tile={dashed}
        />
        <PickButton
          icon="camera-outline"
          label={t('schedule.settings.takePhoto')}
          disabled={isFull}
          onPress={takePhoto}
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

/** What went wrong; nothing when the server has the post. */
const send = (post: CreatePostBody): Promise<Error | undefined> =>
  saved(communityApi.createPost(post)).then(
    () => undefined,
    (error) => error,
  );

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
