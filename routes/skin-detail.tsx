import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { themesApi, type ThemeItem } from '@/api/themes';
import { PictureCarousel } from '@/ui/appearance/picture-carousel';
import { ThemeVisualPreview } from '@/ui/appearance/theme-visual-preview';
import { Button } from '@/ui/controls/button';
import { HintCard } from '@/ui/controls/hint-card';
import { Icon, type IconName } from '@/ui/controls/icon';
import { Screen } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { ensureSignedIn } from '@/utils/account/access';
import { picturesOf, textsOf } from '@/utils/appearance/theme-look';
import { toastError, toastSuccess } from '@/utils/dialogs';
import { tokenManager } from '@/utils/http/request';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';
import { findOrCreateCurrentTableId } from '@/utils/timetable/loading';
import { handleSchoolNotSelectedError } from '@/utils/timetable/school-guard';

const WIDEST = 720;

/** Whoever has just signed in may have no timetable yet; without a school there can't be one. */
const ensureTable = () =>
  findOrCreateCurrentTableId().then(
    () => true,
    (error) => !handleSchoolNotSelectedError(error),
  );

/** One skin, and the way to put it on. */
export default function SkinDetailPage() {
  const { t, currentLanguage } = useLanguage();
  const { id = '', tableId } = useLocalSearchParams<{ id?: string; tableId?: string }>();
  const skin = useLoad(async () => (id ? themesApi.getTheme(id) : undefined), [id]);
  const theme = skin.data;
  const name = theme && textsOf(theme, currentLanguage).name;

  const [applying, whileApplying] = useBusy();
  const apply = (chosen: ThemeItem) =>
    whileApplying(async () => {
      if (!(await ensureSignedIn()) || !(await ensureTable())) return;
      const isApplied = await themesApi.applyTheme(chosen, tableId);
      if (isApplied) toastSuccess(t('schedule.skinStore.applySuccess', { name: name || chosen.name }));
      // Whose session has ended is on the sign-in page by now, and knows why.
      else if (await tokenManager.getToken()) toastError(t('schedule.skinStore.applyFailed'));
    });

  return (
    <Screen
      soft
      title={name || t('schedule.skinStore.title')}
      state={skin}
      contentStyle={{ paddingHorizontal: 0, gap: 0 }}
      footer={
        theme && (
          <Button
            title={t(applying ? 'common.loading' : 'schedule.skinStore.apply')}
            disabled={applying}
            onPress={() => void apply(theme)}
          />
        )
      }
    >
      {theme ? <Skin theme={theme} /> : <HintCard picture="color-palette-outline" text={t('common.notFound')} />}
    </Screen>
  );
}

function Skin({ theme }: { theme: ThemeItem }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const window = useWindowDimensions();
  const width = Math.min(window.width, WIDEST);
  const area = { width, height: width * 0.75 };
  const [gone, setGone] = useState<string[]>([]);
  const pictures = picturesOf(theme).filter((picture) => !gone.includes(picture));
  const { name, description, tags } = textsOf(theme, currentLanguage);

  return (
    <>
      {pictures.length > 0 ? (
        <PictureCarousel
          // One picture less, and a phone would go on showing the place of the last one.
          key={pictures.length}
          pictures={pictures}
          {...area}
          onGone={(picture) => setGone((known) => [...known, picture])}
        />
      ) : (
        <View style={[area, styles.drawn]}>
          <View style={styles.card}>
            <ThemeVisualPreview config={theme.config} variant="detail" />
          </View>
        </View>
      )}
      <View style={styles.texts}>
        <Text variant="display">{name}</Text>
        <Text variant="body" style={styles.description}>
          {description || t('schedule.skinStore.noDescription')}
        </Text>
        {tags.length > 0 && (
          <View style={styles.tags}>
            {tags.map((tag, at) => (
              <View key={at} style={styles.tag}>
                <Text style={styles.tagText}>{tag}</Text>
              </View>
            ))}
          </View>
        )}
        <View style={styles.facts}>
          <Fact icon="person-outline" text={theme.author || t('common.unknown')} />
          <Fact icon="download-outline" text={t('schedule.skinStore.usageCount', { count: theme.downloads ?? 0 })} />
        </View>
      </View>
    </>
  );
}

function Fact({ icon, text }: { icon: IconName; text: string }) {
  const styles = useStyles();
  return (
    <View style={styles.fact}>
      <Icon name={icon} size={16} color="textSecondary" />
      <Text variant="secondary">{text}</Text>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  drawn: { paddingHorizontal: 16, marginBottom: 24 },
  card: { flex: 1, borderRadius: 16, overflow: 'hidden' },
  texts: { padding: 16, paddingTop: 4 },
  description: { marginTop: 8, color: theme.textSecondary },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 16 },
  tag: { minHeight: 30, maxWidth: '100%', justifyContent: 'center', paddingVertical: 5, paddingHorizontal: 12, borderRadius: 10, backgroundColor: theme.brandSoft },
  tagText: { fontSize: 14, lineHeight: 20, color: theme.brandText },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 20, rowGap: 8, marginTop: 20 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 6 },
}));
