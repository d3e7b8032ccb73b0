import { LinearGradient } from 'expo-linear-gradient';
import { Image } from 'expo-image';
import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { partnerApi, type PartnerConfig } from '@/api/partner';
import { uploadPendingBackgroundMedia } from '@/api/upload';
import type { TextKey } from '@/i18n/texts';
import { SWATCHES } from '@/ui/appearance/swatches';
import { Uploading } from '@/ui/appearance/uploading';
import { ColorRow } from '@/ui/controls/color-row';
import { ActionRow, FormRow, Section, SliderRow, SwitchRow, TextRow, ValueRow, WheelRow } from '@/ui/controls/form';
import { Icon } from '@/ui/controls/icon';
import { Screen } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { BACKGROUND_TYPES, GRADIENT_NAMES } from '@/ui/editing/display/backgrounds';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { toastSuccess } from '@/utils/dialogs';
import { pickBackground } from '@/utils/editing/pick-background';
import { savedOrFound } from '@/utils/http/lost-answer';
import { inAccountTurn } from '@/utils/http/session';
import { commonLook, loadLook } from '@/utils/partner/common-look';
import { DEFAULT_PARTNER_CONFIG } from '@/utils/partner/look';
import { changesOf } from '@/utils/shell/changes-of';
import { isChanged, useLeaveQuestion } from '@/utils/shell/leave-question';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useAttempt } from '@/utils/shell/use-attempt';
import { fetchBackground, type BackgroundMediaType } from '@/utils/timetable/background-media';
import { getGradientColors, type GradientPresetId } from '@/utils/timetable/defaults';
import type { BackgroundType } from '@/utils/timetable/display-settings';

/** What they are called here in Chinese. */
const CHINESE_GRADIENTS: Partial<Record<GradientPresetId, string>> = {
  default: '默认',
  'purple-dream': '紫梦',
  'crimson-sunset': '赤霞',
  'deep-blue': '深蓝',
  'golden-sun': '金阳',
  'sky-ocean': '天海',
  'pink-cherry': '粉樱',
  'fresh-green': '清绿',
  'violet-night': '紫夜',
};

const percent = (part: number) => `${Math.round(part * 100)}%`;
const points = (size: number) => `${Math.round(size)}px`;

/** The common look while one of the two edits it. Both see it once it is saved. */
export function PartnerSettingsForm({ loaded }: { loaded: PartnerConfig }) {
  const { t, currentLanguage } = useLanguage();
  const styles = useStyles();
  const { typed, reopen } = useLeftForm<PartnerConfig>();
  const before = { ...DEFAULT_PARTNER_CONFIG, ...loaded };
  const [config, setConfig] = useState({ ...before, ...typed });
  const changes = changesOf(before, config);
  const [saving, attempt] = useAttempt(t('partner.settingsSaveFailed'), () => reopen(changes));
  const [uploading, attemptToUpload] = useAttempt();
  const change = (part: PartnerConfig) => setConfig((last) => ({ ...last, ...part }));

  const save = () =>
    attempt(async (isHere) => {
      fetchBackground(config, 'partner_schedule');
      // The server takes it as a whole: what the partner has changed meanwhile, or an earlier save is still sending, stays.
      await inAccountTurn('common look', async () => {
        const look = { ...before, ...(await loadLook()), ...changes };
        await savedOrFound(partnerApi.updatePartnerConfig(look), async () => {
          const data = await loadLook();
          return isChanged(data, { ...data, ...look }) ? undefined : data;
        });
        commonLook.set({ look });
      });
      // Who has left in the meantime stays where they are.
      if (!isHere()) return;
      router.back();
      toastSuccess(t('partner.settingsSaved'));
    });

  useLeaveQuestion(!saving && isChanged(before, config), save);

  async function changeMedia(kind: BackgroundMediaType) {
    const media = await pickBackground(kind);
    if (!media) return;
    await attemptToUpload(async (isHere) => {
      const address = await uploadPendingBackgroundMedia(media);
      change(kind === 'image' ? { tableBackgroundImage: address } : { tableBackgroundVideo: address });
      if (isHere()) toastSuccess(t(`schedule.settings.${kind}UploadSuccess`));
    });
  }

  const types = (Object.keys(BACKGROUND_TYPES) as BackgroundType[]).map((value) => ({ value, label: t(BACKGROUND_TYPES[value]) }));
  const gradients = (Object.keys(GRADIENT_NAMES) as GradientPresetId[]).map((value) => ({
    value,
    label: (currentLanguage === 'zh-CN' && CHINESE_GRADIENTS[value]) || t(GRADIENT_NAMES[value]),
  }));
  const type = config.tableBackgroundType in BACKGROUND_TYPES ? config.tableBackgroundType : 'gradient';
  const video = config.tableBackgroundVideo;

  const color = (name: 'myColor' | 'partnerColor' | 'freeColor' | 'tableBackgroundColor', label: TextKey) => (
    <ColorRow
      confirms
      label={t(label)}
      value={config[name] || DEFAULT_PARTNER_CONFIG[name]}
      swatches={SWATCHES}
      onChange={(chosen) => change({ [name]: chosen })}
    />
  );
  /** Without a colour of its own a text takes the one that can be read best. */
  const textColor = (name: 'courseTextColor' | 'headerTextColor', label: TextKey, usual: string) => (
    <>
      <ColorRow
        confirms
        label={t(label)}
        value={config[name] || usual}
        text={config[name] ? undefined : t('partner.settingsTextColorAuto')}
        swatches={SWATCHES}
        onChange={(chosen) => change({ [name]: chosen })}
      />
      {!!config[name] && (
        <ActionRow
          title={t('partner.settingsTextColorAuto')}
          label={`${t(label)}, ${t('partner.settingsTextColorAuto')}`}
          onPress={() => change({ [name]: '' })}
        />
      )}
    </>
  );

  return (
    <Screen
      soft
      title={t('partner.settingsTitle')}
      save={{ title: t('common.save'), saving, onPress: save }}
      contentStyle={{ gap: 24 }}
    >
      <Section note={t('partner.settingsDesc')}>
        <TextRow
          label={t('partner.settingsNameSection')}
          placeholder={t('partner.settingsScheduleNamePlaceholder')}
          maxLength={30}
          value={config.scheduleName}
          onChange={(scheduleName) => change({ scheduleName })}
        />
      </Section>

      <Section title={t('partner.settingsDisplaySection')}>
        <SwitchRow
          label={t('partner.settingsShowSat')}
          value={config.showSat !== false}
          onChange={(showSat) => change({ showSat })}
        />
        <SwitchRow
          label={t('partner.settingsShowSun')}
          value={config.showSun !== false}
          onChange={(showSun) => change({ showSun })}
        />
      </Section>

      <Section title={t('partner.settingsBgSection')}>
        <WheelRow
          label={t('schedule.settings.backgroundType')}
          items={types}
          value={type}
          onChange={(tableBackgroundType) => change({ tableBackgroundType })}
        />
        {type === 'gradient' && (
          <>
            <WheelRow
              label={t('schedule.settings.gradientPreset')}
              items={gradients}
              value={config.gradientPreset in GRADIENT_NAMES ? config.gradientPreset : 'default'}
              onChange={(gradientPreset) => change({ gradientPreset })}
            />
            <FormRow label={t('schedule.settings.gradientPreview')}>
              <LinearGradient
                colors={getGradientColors(config.gradientPreset)}
                start={{ x: 0, y: 0 }}
                end={{ x: 1, y: 1 }}
                style={styles.gradient}
              />
            </FormRow>
          </>
        )}
        {type === 'color' && color('tableBackgroundColor', 'schedule.settings.backgroundColorLabel')}
        {type === 'image' && (
          <>
            <ValueRow
              label={t('schedule.settings.backgroundImageLabel')}
              value={t(config.tableBackgroundImage ? 'schedule.settings.changeImage' : 'schedule.settings.uploadImage')}
              onPress={() => changeMedia('image')}
            />
            {!!config.tableBackgroundImage && (
              <Image accessibilityLabel="" source={config.tableBackgroundImage} contentFit="cover" style={styles.media} />
            )}
          </>
        )}
        {type === 'video' && (
          <>
            <ValueRow
              label={t('schedule.settings.backgroundVideoLabel')}
              value={t(video ? 'schedule.settings.changeVideo' : 'schedule.settings.uploadVideo')}
              onPress={() => changeMedia('video')}
            />
            {!!video && (
              <View style={[styles.media, styles.video]}>
                <Icon name="film-outline" size={32} color="#ffffff" />
                <Text numberOfLines={2} style={styles.fileName}>
                  {video.slice(video.lastIndexOf('/') + 1)}
                </Text>
              </View>
            )}
          </>
        )}
        {(type === 'image' || type === 'video') && (
          <SliderRow
            label={t('partner.settingsBgAlpha')}
            value={config.tableBackgroundAlpha}
            min={0}
            max={1}
            step={0.01}
            format={percent}
            onChange={(tableBackgroundAlpha) => change({ tableBackgroundAlpha })}
          />
        )}
      </Section>

      <Section title={t('partner.settingsCardSection')}>
        <SliderRow
          label={t('partner.settingsAlpha')}
          value={config.courseItemAlpha}
          min={0}
          max={1}
          step={0.01}
          format={percent}
          onChange={(courseItemAlpha) => change({ courseItemAlpha })}
        />
        <SliderRow
          label={t('partner.settingsRadius')}
          value={config.courseItemBorderRadius}
          min={0}
          max={20}
          step={1}
          format={points}
          onChange={(courseItemBorderRadius) => change({ courseItemBorderRadius })}
        />
        {color('myColor', 'partner.settingsMyColor')}
        {color('partnerColor', 'partner.settingsPartnerColor')}
        {color('freeColor', 'partner.settingsFreeColor')}
        {textColor('courseTextColor', 'partner.settingsTextColor', '#303133')}
        {textColor('headerTextColor', 'schedule.settings.headerTextColor', config.courseTextColor || '#303133')}
      </Section>
      <Uploading visible={uploading} />
    </Screen>
  );
}

const useStyles = makeStyles(() => ({
  gradient: { width: 100, height: 50, marginVertical: 10, borderRadius: 12 },
  media: { height: 152, marginHorizontal: 16, marginBottom: 16, borderRadius: 12 },
  video: { alignItems: 'center', justifyContent: 'center', gap: 8, paddingHorizontal: 16, backgroundColor: '#1f2937' },
  fileName: { fontSize: 13, lineHeight: 18, color: '#ffffff', textAlign: 'center' },
}));
