import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { themesApi } from '@/api/themes';
import { Button } from '@/ui/controls/button';
import { Sheet } from '@/ui/controls/sheet';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import type { TableLook } from '@/utils/appearance/table-settings';
import { buildThemeSubmission, type SkinTexts } from '@/utils/appearance/theme-submission';
import { Alert } from '@/utils/dialogs';
import { useLeftForm } from '@/utils/shell/left-forms';
import { useAttempt } from '@/utils/shell/use-attempt';
import { EntryRow } from './entry-row';
import { ThemeVisualPreview } from './theme-visual-preview';

interface SkinSubmissionProps {
  look: TableLook;
  /** A picked background gets an address that others can read, too. */
  upload: () => Promise<Partial<TableLook>>;
}

const NAME = 30;
const DESCRIPTION = 200;
const NOTHING: SkinTexts = { name: '', description: '', tags: '' };

/** Offers the look that is being edited to everybody. What was typed stays until it has been sent. */
export function SkinSubmission({ look, upload }: SkinSubmissionProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { typed, reopen } = useLeftForm<{ skin: SkinTexts }>();
  const [open, setOpen] = useState(!!typed?.skin);
  const [texts, setTexts] = useState(typed?.skin ?? NOTHING);
  const change = (part: Partial<SkinTexts>) => setTexts((before) => ({ ...before, ...part }));
  const name = texts.name.trim();

  const [submitting, attempt] = useAttempt(t('common.saveFailed'), () => reopen({ skin: texts }));
  async function send() {
    const showsMedia = look.tableBackgroundType === 'image' || look.tableBackgroundType === 'video';
    const shown = showsMedia ? { ...look, ...(await upload()) } : look;
    if (!(await themesApi.submitTheme(buildThemeSubmission(texts, shown)))) throw new Error();
    Alert.alert(t('common.success'), t('schedule.skinStore.submitSuccess'));
    setOpen(false);
    setTexts(NOTHING);
  }
  const submitCurrentSkin = () =>
    attempt(() =>
      send().catch((error) => {
        // The sheet may have been closed meanwhile.
        setOpen(true);
        throw error;
      }),
    );

  return (
    <>
      <EntryRow
        icon="cloud-upload"
        color="#16803c"
        title={t('schedule.skinStore.uploadTitle')}
        description={t('schedule.skinStore.uploadSubtitle')}
        follows
        onPress={() => setOpen(true)}
      />
      <Sheet
        visible={open}
        title={t('schedule.skinStore.uploadTitle')}
        head={<Text variant="secondary">{t('schedule.skinStore.uploadSubtitle')}</Text>}
        onClose={() => setOpen(false)}
        still={submitting}
        footer={
          <>
            <Button variant="secondary" title={t('common.cancel')} onPress={() => setOpen(false)} style={styles.button} />
            <Button
              title={t('common.submit')}
              disabled={!name}
              busy={submitting}
              onPress={() => void submitCurrentSkin()}
              style={styles.button}
            />
          </>
        }
      >
        <View style={styles.form}>
          <View style={styles.preview}>
            <ThemeVisualPreview
              config={look}
              variant="submission"
              caption={(color) => <Caption look={look} name={name} color={color} />}
            />
          </View>
          <Field
            label={t('schedule.skinStore.skinNameLabel')}
            badge={t('common.required')}
            hint={`${texts.name.length}/${NAME}`}
          >
            <TextInput
              framed
              label={t('schedule.skinStore.skinNameLabel')}
              placeholder={t('schedule.skinStore.skinNamePlaceholder')}
              value={texts.name}
              maxLength={NAME}
              returnKeyType="next"
              onChangeText={(text) => change({ name: text })}
            />
          </Field>
          <Field label={t('schedule.skinStore.descriptionLabel')} hint={`${texts.description.length}/${DESCRIPTION}`}>
            <TextInput
              framed
              multiline
              numberOfLines={3}
              label={t('schedule.skinStore.descriptionLabel')}
              placeholder={t('schedule.skinStore.descriptionPlaceholder')}
              value={texts.description}
              maxLength={DESCRIPTION}
              onChangeText={(text) => change({ description: text })}
            />
          </Field>
          <Field label={t('schedule.skinStore.tagsLabel')} hint={t('schedule.skinStore.tagsHint')}>
            <TextInput
              framed
              label={t('schedule.skinStore.tagsLabel')}
              placeholder={t('schedule.skinStore.tagsPlaceholder')}
              value={texts.tags}
              returnKeyType="done"
              onChangeText={(text) => change({ tags: text })}
            />
          </Field>
        </View>
      </Sheet>
    </>
  );
}

/** What the small timetable can't show, in words. */
function Caption({ look, name, color }: { look: TableLook; name: string; color: string }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const backgrounds = {
    gradient: `${t('schedule.settings.gradientPreset')} · ${look.gradientPreset}`,
    color: t('schedule.settings.backgroundColorLabel'),
    image: t('schedule.settings.backgroundImageLabel'),
    video: t('schedule.settings.backgroundVideoLabel'),
  };
  const facts = [
    backgrounds[look.tableBackgroundType],
    t(`schedule.settings.otherWeekDisplay.${look.otherWeekCourseDisplayMode}`),
    look.showLunchBreak && t('schedule.settings.showLunchBreak'),
    look.showMorningStudy && t('schedule.settings.showMorningStudy'),
    look.showEveningStudy && t('schedule.settings.showEveningStudy'),
  ];
  return (
    <View>
      <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.name, { color }]}>
        {name || t('schedule.skinStore.skinNamePlaceholder')}
      </Text>
      <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.facts, { color }]}>
        {facts.filter(Boolean).join(' · ')}
      </Text>
    </View>
  );
}

function Field({ label, badge, hint, children }: { label: string; badge?: string; hint: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.field}>
      <View style={styles.head}>
        <Text variant="label">{label}</Text>
        {badge && (
          <View style={styles.badge}>
            <Text style={styles.badgeText}>{badge}</Text>
          </View>
        )}
        <Text variant="caption" style={styles.hint}>
          {hint}
        </Text>
      </View>
      {children}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  button: { flex: 1 },
  form: { gap: 16 },
  preview: { height: 196, borderRadius: 16, overflow: 'hidden' },
  name: { fontSize: 15, lineHeight: 20, fontWeight: '600' },
  facts: { fontSize: 12, lineHeight: 16, opacity: 0.78 },
  field: { gap: 8 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  hint: { flex: 1, textAlign: 'right' },
  badge: { paddingHorizontal: 6, borderRadius: 6, backgroundColor: theme.dangerSoft },
  badgeText: { fontSize: 12, lineHeight: 18, color: theme.danger },
}));
