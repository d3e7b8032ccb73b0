import { useState } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';
import { documentsApi, type ReportReason } from '@/api/documents';
import type { TextKey } from '@/i18n/texts';
import { Button } from '@/ui/controls/button';
import { ChoiceRow } from '@/ui/controls/choice-row';
import { useAndroidModalKeyboardStyle } from '@/ui/controls/keyboard-style';
import { Overlay } from '@/ui/controls/overlay';
import { STILL, StillContext } from '@/ui/controls/still';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { ensureSignedIn } from '@/utils/account/access';
import { Alert } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { useAttempt } from '@/utils/shell/use-attempt';

const REASONS: Record<ReportReason, TextKey> = {
  illegal: 'documents.reportReasonIllegal',
  fraud: 'documents.reportReasonFraud',
  false_information: 'documents.reportReasonFalseInfo',
  infringement: 'documents.reportReasonInfringement',
  other: 'documents.reportReasonOther',
};

export interface Report {
  reason: ReportReason;
  description: string;
}

const NOTHING: Report = { reason: 'other', description: '' };

interface ReportCardProps {
  documentId: string;
  visible: boolean;
  onClose: () => void;
  /** What was typed before the page was left. */
  typed?: Report;
  reopen: (report: Report) => void;
}

/** Tells the server what is wrong with a document. Closing it keeps the choice and the text. */
export function ReportCard({ documentId, visible, onClose, typed = NOTHING, reopen }: ReportCardProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { height } = useWindowDimensions();
  const aboveKeyboard = useAndroidModalKeyboardStyle(visible);
  const [report, setReport] = useState(typed);
  const { reason, description } = report;
  const [sending, attempt] = useAttempt(t('documents.reportFailed'), () => reopen(report));

  const send = () =>
    attempt(async (isHere) => {
      if (!(await ensureSignedIn())) return;
      await saved(documentsApi.createReport(documentId, reason, description.trim()));
      onClose();
      setReport(NOTHING);
      if (isHere()) Alert.alert(t('documents.reportSubmitted'), t('documents.reportSubmittedMessage'));
    });

  return (
    <Overlay visible={visible} place="centre" margin={20} onClose={onClose}>
      <View role="dialog" aria-label={t('documents.reportDocument')} style={[styles.card, { maxHeight: height - 96 }, aboveKeyboard]}>
        <Text variant="heading" role="heading" style={styles.title}>
          {t('documents.reportDocument')}
        </Text>
        <ScrollView style={styles.scroll} contentContainerStyle={sending && STILL} keyboardShouldPersistTaps="handled">
          <StillContext value={sending}>
            <View role="radiogroup">
              {(Object.keys(REASONS) as ReportReason[]).map((one) => (
                <ChoiceRow key={one} title={t(REASONS[one])} selected={one === reason} onPress={() => setReport({ ...report, reason: one })} />
              ))}
            </View>
            <TextInput
              framed
              multiline
              label={t('documents.reportDescriptionPlaceholder')}
              placeholder={t('documents.reportDescriptionPlaceholder')}
              value={description}
              onChangeText={(text) => setReport({ ...report, description: text })}
              maxLength={500}
              style={styles.field}
            />
          </StillContext>
        </ScrollView>
        <View style={styles.buttons}>
          <Button variant="secondary" title={t('common.cancel')} onPress={onClose} style={styles.button} />
          <Button title={t('documents.submitReport')} busy={sending} onPress={send} style={styles.button} />
        </View>
      </View>
    </Overlay>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { width: '100%', maxWidth: 440, padding: 16, gap: 14, borderRadius: 20, backgroundColor: theme.card },
  title: { textAlign: 'center', paddingTop: 4 },
  scroll: { flexGrow: 0, flexShrink: 1 },
  field: { minHeight: 96, marginTop: 8 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
}));
