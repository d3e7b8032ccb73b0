import { LinearGradient } from 'expo-linear-gradient';
import { useState } from 'react';
import { Platform, ScrollView, StyleSheet, useWindowDimensions, View, type ViewProps } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { Button } from '@/ui/controls/button';
import { ChipsRow, Section, ValueRow } from '@/ui/controls/form';
import { Icon } from '@/ui/controls/icon';
import { useAndroidModalKeyboardStyle } from '@/ui/controls/keyboard-style';
import { Pressable } from '@/ui/controls/pressable';
import { STILL, StillContext } from '@/ui/controls/still';
import { CUSTOM_TAB_BAR_RESERVED_SPACE } from '@/ui/controls/tab-bar';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { BACKGROUND_TYPES } from '@/ui/editing/display/backgrounds';
import { GradientTiles } from '@/ui/editing/display/gradient-tiles';
import { DisplayColorRow, StyleRows, VisibilityRows } from '@/ui/editing/display/rows';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { GRADIENT_PRESETS } from '@/utils/timetable/defaults';
import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS as USUAL, type BackgroundType, type UserSettings } from '@/utils/timetable/display-settings';
import {
  changeBackground,
  changeDisplayDraft,
  displayEdit,
  previewDisplayDraft,
  requestCloseDisplaySettings,
  resetDisplaySettings,
  saveDisplaySettings,
} from './display-draft';
import { useSchedule } from './state';
import { TabSheet } from './tab-sheet';

/** Ready colours for texts, lines and the background. */
const SWATCHES = [
  '#ffffff', '#f5f5f5', '#e0e0e0', '#9e9e9e', '#616161', '#000000', '#1677FF', '#764ba2', '#f093fb',
  '#4facfe', '#43e97b', '#38f9d7', '#fa709a', '#fee140', '#30cfd0', '#330867', '#a8edea', '#fed6e3',
];

/** Its height as a part of the room above the tab bar. */
const HEIGHT = { first: 0.62, least: 0.36, most: 0.9 };

/** How the timetable looks; it follows every change at once, above the sheet. */
export function ScheduleDisplaySettingsSheet() {
  const { t } = useLanguage();
  const insets = useSafeAreaInsets();
  const draft = useSchedule((state) => state.draft);
  return (
    <TabSheet
      visible={draft !== undefined}
      title={t('schedule.settings.displaySettings')}
      onClose={requestCloseDisplaySettings}
      keepsTimetable
      bottom={insets.bottom + CUSTOM_TAB_BAR_RESERVED_SPACE}
    >
      {draft && <DisplaySettingsCard draft={draft} />}
    </TabSheet>
  );
}

function DisplaySettingsCard({ draft }: { draft: UserSettings }) {
  const { t } = useLanguage();
  const { isDark } = useTheme();
  const styles = useStyles();
  const isSaving = displayEdit.useValue((edit) => edit.isSaving);
  const keyboard = useAndroidModalKeyboardStyle(true);
  const { resizing, sized, grip } = useHeight();

  return (
    <Animated.View
      style={[
        styles.card,
        sized,
        keyboard && { ...keyboard, marginBottom: Math.max(0, keyboard.marginBottom - CUSTOM_TAB_BAR_RESERVED_SPACE) },
      ]}
    >
      {!isDark && <LinearGradient colors={GRADIENT_PRESETS.default} style={StyleSheet.absoluteFill} />}
      <GestureDetector gesture={resizing}>
        <View style={styles.grip} aria-label={t('schedule.settings.displaySettings')} {...grip}>
          <View style={styles.handle} />
        </View>
      </GestureDetector>
      <View style={styles.head}>
        <View style={styles.texts}>
          <Text variant="heading" role="heading">
            {t('schedule.settings.displaySettings')}
          </Text>
          <Text variant="secondary">{t('schedule.settings.displaySettingsSubtitle')}</Text>
        </View>
        <Pressable label={t('schedule.import.localParseClose')} onPress={requestCloseDisplaySettings} style={styles.close}>
          <View style={styles.closeCircle}>
            <Icon name="close" />
          </View>
        </Pressable>
      </View>
      <ScrollView
        style={styles.scroll}
        contentContainerStyle={[styles.content, isSaving && STILL]}
        keyboardShouldPersistTaps="handled"
      >
        <StillContext value={isSaving}>
          <Section
            title={t('schedule.settings.displaySettings')}
            action={{ title: t('schedule.resetToDefault'), destructive: true, onPress: resetDisplaySettings }}
          >
            <VisibilityRows
              value={draft}
              onChange={changeDisplayDraft}
              dashedLineColor={
                <DisplayColorRow
                  name="tableDashedLineColor"
                  label={t('schedule.settings.tableDashedLineColor')}
                  value={draft.tableDashedLineColor || USUAL.tableDashedLineColor}
                  swatches={SWATCHES}
                  onChange={changeDisplayDraft}
                  onPreview={previewDisplayDraft}
                />
              }
              morningStudyTimes={
                <View style={styles.times}>
                  <TimeField name="morningStudyStartTime" value={draft.morningStudyStartTime} />
                  <TimeField name="morningStudyEndTime" value={draft.morningStudyEndTime} />
                </View>
              }
            />
          </Section>
          <Section title={t('schedule.settings.styleSettings')}>
            <BackgroundRows draft={draft} isSaving={isSaving} />
            <StyleRows value={draft} onChange={changeDisplayDraft} onPreview={previewDisplayDraft} swatches={SWATCHES} />
          </Section>
        </StillContext>
      </ScrollView>
      <View style={styles.footer}>
        <Button title={t('common.save')} busy={isSaving} onPress={saveDisplaySettings} />
      </View>
    </Animated.View>
  );
}

function TimeField({ name, value }: { name: 'morningStudyStartTime' | 'morningStudyEndTime'; value: string }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const label = t(`schedule.settings.${name}`);
  return (
    <View style={styles.time}>
      <Text style={styles.caption}>{label}</Text>
      <TextInput
        label={label}
        framed
        value={value}
        placeholder={USUAL[name]}
        // A Chinese keyboard has a colon of its own.
        onChangeText={(text) => changeDisplayDraft({ [name]: text.replace('：', ':') })}
        maxLength={5}
        keyboardType="numbers-and-punctuation"
      />
    </View>
  );
}

function BackgroundRows({ draft, isSaving }: { draft: UserSettings; isSaving: boolean }) {
  const { t } = useLanguage();
  const type = draft.tableBackgroundType ?? USUAL.tableBackgroundType;
  return (
    <>
      <ChipsRow
        label={t('schedule.settings.backgroundType')}
        options={(Object.keys(BACKGROUND_TYPES) as BackgroundType[]).map((value) => ({ value, label: t(BACKGROUND_TYPES[value]) }))}
        value={type}
        onChange={(tableBackgroundType) => changeDisplayDraft({ tableBackgroundType })}
      />
      {type === 'gradient' && (
        <GradientTiles
          value={draft.gradientPreset ?? USUAL.gradientPreset}
          onChange={(gradientPreset) => changeDisplayDraft({ gradientPreset })}
        />
      )}
      {type === 'color' && (
        <DisplayColorRow
          name="tableBackgroundColor"
          label={t('schedule.settings.backgroundColorLabel')}
          value={draft.tableBackgroundColor || USUAL.tableBackgroundColor}
          swatches={SWATCHES}
          onChange={changeDisplayDraft}
          onPreview={previewDisplayDraft}
        />
      )}
      {type === 'image' && (
        <ValueRow
          label={t('schedule.settings.backgroundImageLabel')}
          value={t(draft.tableBackgroundImage ? 'schedule.settings.changeImage' : 'schedule.settings.uploadImage')}
          disabled={isSaving}
          onPress={() => changeBackground('image')}
        />
      )}
      {type === 'video' && (
        <ValueRow
          label={t('schedule.settings.backgroundVideoLabel')}
          value={t(draft.tableBackgroundVideo ? 'schedule.settings.changeVideo' : 'schedule.settings.uploadVideo')}
          disabled={isSaving}
          onPress={() => changeBackground('video')}
        />
      )}
    </>
  );
}

/** The sheet stays where the finger leaves it; arrow keys and screen readers move its edge by steps. */
function useHeight() {
  const insets = useSafeAreaInsets();
  const room = useWindowDimensions().height - insets.bottom - CUSTOM_TAB_BAR_RESERVED_SPACE;
  /** Of the room; what screen readers are told. */
  const [part, setPart] = useState(HEIGHT.first);
  const height = useSharedValue(HEIGHT.first * room);
  const start = useSharedValue(0);
  const within = (wanted: number) => {
    'worklet';
    return Math.min(HEIGHT.most * room, Math.max(HEIGHT.least * room, wanted));
  };
  const resizing = Gesture.Pan()
    .activeOffsetY([-2, 2])
    .onStart(() => {
      start.set(within(height.get()));
    })
    .onUpdate((event) => {
      height.set(within(start.get() - event.translationY));
    })
    .onEnd(() => {
      scheduleOnRN(setPart, height.get() / room);
    });
  const sized = useAnimatedStyle(() => ({ height: within(height.get()) }));

  function step(direction: 1 | -1) {
    const next = within((part + direction * 0.1) * room);
    height.set(withTiming(next));
    setPart(next / room);
  }
  const grip = {
    accessible: true,
    accessibilityRole: 'adjustable',
    'aria-valuemin': HEIGHT.least * 100,
    'aria-valuemax': HEIGHT.most * 100,
    'aria-valuenow': Math.round(part * 100),
    accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
    onAccessibilityAction: ({ nativeEvent }) => step(nativeEvent.actionName === 'increment' ? 1 : -1),
    ...(Platform.OS === 'web' && {
      tabIndex: 0,
      onKeyDown({ key }: KeyboardEvent) {
        if (key === 'ArrowUp' || key === 'ArrowDown') step(key === 'ArrowUp' ? 1 : -1);
      },
    }),
  } satisfies ViewProps & { onKeyDown?: (event: KeyboardEvent) => void };

  return { resizing, sized, grip };
}

const useStyles = makeStyles((theme, isDark) => ({
  card: {
    borderRadius: 20,
    overflow: 'hidden',
    backgroundColor: theme.background,
    boxShadow: isDark ? '0 0 0 1px rgba(255, 255, 255, 0.14)' : '0 -8px 32px rgba(15, 23, 42, 0.18)',
  },
  grip: { height: 24, alignItems: 'center', justifyContent: 'center' },
  handle: { width: 36, height: 4, borderRadius: 2, backgroundColor: isDark ? theme.border : 'rgba(15, 23, 42, 0.24)' },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 20, paddingRight: 12, paddingBottom: 8 },
  texts: { flex: 1, gap: 2 },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  closeCircle: {
    width: 32,
    height: 32,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: isDark ? theme.fill : 'rgba(15, 23, 42, 0.08)',
  },
  scroll: { flex: 1 },
  content: { gap: 24, paddingHorizontal: 16, paddingTop: 12, paddingBottom: 16 },
  times: { flexDirection: 'row', gap: 12, marginHorizontal: 16, paddingBottom: 16 },
  time: { flex: 1, gap: 4, justifyContent: 'flex-end' },
  caption: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  footer: {
    padding: 12,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
    backgroundColor: isDark ? theme.background : 'rgba(255, 255, 255, 0.6)',
  },
}));
