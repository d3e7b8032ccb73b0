import { Stack } from 'expo-router';
import { ActivityIndicator, View } from 'react-native';
import { BackButton } from '@/ui/controls/back-button';
import { Button } from '@/ui/controls/button';
import { ChoiceRow } from '@/ui/controls/choice-row';
import { Screen } from '@/ui/controls/screen';
import { Text } from '@/ui/controls/text';
import { TextInput, type TextInputProps } from '@/ui/controls/text-input';
import { UploadFile } from '@/ui/documents/upload-file';
import { useUpload } from '@/ui/documents/use-upload';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { LONGEST_TITLE } from '@/utils/documents/upload';
import { goBack } from '@/utils/shell/go-back';
import { useRouteParams } from '@/utils/shell/use-route-params';

/** A student hands in a document of their own; it is published after a review. */
export default function DocumentUploadScreen() {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const { uri } = useRouteParams();
  const upload = useUpload(typeof uri === 'string' ? uri : undefined);
  const { form, change, isGeneral, schoolId, schoolName, profile, submitting, step } = upload;

  const schoolHint = schoolName
    ? t('documentUpload.scopeSchoolDesc', { school: schoolName })
    : t(profile.loading ? 'common.loading' : profile.error ? 'common.loadFailed' : 'documentUpload.schoolRequired');

  return (
    <Screen
      soft
      title={t('documentUpload.title')}
      footer={
        <>
          {step && (
            <View role="status" aria-live="polite" style={styles.step}>
              <ActivityIndicator size="small" color={theme.brand} />
              <Text variant="secondary">{t(step)}</Text>
            </View>
          )}
          <Button
            icon="cloud-upload-outline"
            title={t('documentUpload.submit')}
            busy={submitting}
            disabled={!upload.isComplete}
            onPress={upload.submit}
          />
        </>
      }
      still={submitting}
    >
      <Stack.Screen options={{ headerLeft: () => <BackButton onPress={goBack} /> }} />
      <UploadFile file={upload.file} choosing={upload.choosing} choose={upload.choose} />
      <View style={styles.card}>
        <Text variant="heading" role="heading">
          {t('documentUpload.docInfo')}
        </Text>
        <Field
          label={t('documentUpload.docTitle')}
          placeholder={t('documentUpload.docTitlePlaceholder')}
          value={form.title}
          onChangeText={(title) => change({ title })}
          maxLength={LONGEST_TITLE}
          wraps
        />
        <Field
          label={t('documentUpload.docDescription')}
          placeholder={t('documentUpload.docDescriptionPlaceholder')}
          value={form.description}
          onChangeText={(description) => change({ description })}
          maxLength={500}
          multiline
        />
        <Field
          label={t('documentUpload.category')}
          placeholder={t('documentUpload.categoryPlaceholder')}
          value={form.category}
          onChangeText={(category) => change({ category })}
          maxLength={50}
          wraps
        />
        <View style={styles.scope}>
          <Text style={styles.label}>{t('documentUpload.scopeLabel')}</Text>
          {/* Holds the choices alone: of a group with a name, a phone's screen reader leaves out what can't be pressed. */}
          <View role="radiogroup" aria-label={t('documentUpload.scopeLabel')} style={styles.scope}>
            <ChoiceRow
              title={t('documentUpload.scopeGeneralTitle')}
              detail={t('documentUpload.scopeGeneralDesc')}
              selected={isGeneral}
              onPress={upload.chooseGeneral}
            />
            <View style={!schoolId && styles.faint}>
              <ChoiceRow
                title={t('documentUpload.scopeSchoolTitle')}
                detail={schoolHint}
                selected={!isGeneral}
                onPress={upload.chooseSchool}
              />
            </View>
          </View>
          {!isGeneral && schoolName !== '' && (
            <Text variant="secondary">{t('documentUpload.scopeSchoolSelected', { school: schoolName })}</Text>
          )}
        </View>
      </View>
    </Screen>
  );
}

function Field({ label, ...field }: TextInputProps) {
  const styles = useStyles();
  return (
    <View style={styles.field}>
      <Text style={styles.label}>{`${label} *`}</Text>
      <TextInput framed label={label} {...field} style={field.wraps && styles.wrapping} />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { gap: 16, padding: 16, borderRadius: 16, backgroundColor: theme.card },
  field: { gap: 6 },
  label: { fontSize: 14, lineHeight: 20, color: theme.textSecondary },
  /** A long title takes a second line. */
  wrapping: { paddingVertical: 12, lineHeight: 22 },
  scope: { gap: 6 },
  faint: { opacity: 0.6 },
  step: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
}));
