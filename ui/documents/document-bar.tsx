import { ActivityIndicator, View } from 'react-native';
import type { DocumentRecord } from '@/api/documents';
import { Button } from '@/ui/controls/button';
import { Fold } from '@/ui/controls/fold';
import { Icon } from '@/ui/controls/icon';
import { useAndroidModalKeyboardStyle } from '@/ui/controls/keyboard-style';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { download, openDocument, type DocumentFile } from '@/utils/documents/downloads';
import { usePrice } from './price';
import type { useComments } from './use-comments';

const LONGEST_COMMENT = 300;

interface DocumentBarProps {
  document: DocumentRecord;
  file: DocumentFile | undefined;
  comments: ReturnType<typeof useComments>;
  /** The student's comment stands first among the others. */
  onCommented: () => void;
}

/** Always in reach: a word about the document, and its one main button beside what it costs. */
export function DocumentBar({ document, file, comments: { text, setText, sending, send }, onCommented }: DocumentBarProps) {
  const { t } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const isTyping = useAndroidModalKeyboardStyle(true) !== undefined;
  const price = usePrice(document);
  const submit = () => send(onCommented);
  const percent = file?.at === 'way' ? file.percent : 0;
  const cannotSend = sending || !text.trim();

  return (
    <View style={styles.bar}>
      <View style={styles.line}>
        <TextInput
          framed
          label={t('documents.commentPlaceholder')}
          placeholder={t('documents.commentPlaceholder')}
          value={text}
          onChangeText={setText}
          maxLength={LONGEST_COMMENT}
          editable={!sending}
          returnKeyType="send"
          submitBehavior="submit"
          onSubmitEditing={submit}
          style={styles.field}
        />
        <Pressable label={t('common.submit')} disabled={cannotSend} onPress={submit} style={[styles.send, cannotSend && styles.faint]}>
          {sending ? <ActivityIndicator size="small" color={theme.brand} /> : <Icon name="send" size={22} color="brand" />}
        </Pressable>
      </View>
      <View>
        <Fold open={percent > 0}>
          <View role="progressbar" aria-valuenow={percent} aria-label={t('documents.downloading')} style={[styles.line, styles.way]}>
            <View style={styles.track}>
              <View style={[styles.progress, { width: `${percent}%` }]} />
            </View>
            <Text style={styles.percent}>{`${percent}%`}</Text>
          </View>
        </Fold>
        {!isTyping && (
          <View style={styles.line}>
            {file?.at === 'phone' ? (
              <Figure label={t('documents.status')} value={t('documents.downloaded')} color={theme.success} />
            ) : (
              !price.isFree && <Figure label={t('documents.downloadPrice')} value={price.text} color={price.color} />
            )}
            {file?.at === 'phone' ? (
              <Button
                variant="success"
                title={t('documents.openFile')}
                onPress={() => openDocument(document, file.localUri)}
                style={styles.main}
              />
            ) : (
              <Button
                title={t(file?.at === 'way' ? 'documents.downloading' : 'documents.download')}
                busy={file?.at === 'way'}
                onPress={() => download(document)}
                style={styles.main}
              />
            )}
          </View>
        )}
      </View>
    </View>
  );
}

function Figure({ label, value, color }: { label: string; value: string; color: string }) {
  const styles = useStyles();
  return (
    <View style={styles.figure}>
      <Text variant="caption">{label}</Text>
      <Text style={[styles.value, { color }]}>{value}</Text>
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  bar: { gap: 10, width: '100%', maxWidth: 688, alignSelf: 'center' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  way: { paddingBottom: 10 },
  field: { flex: 1, minWidth: 0, minHeight: 44 },
  send: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  faint: { opacity: 0.45 },
  track: { flex: 1, height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: theme.fill },
  progress: { height: 6, borderRadius: 3, backgroundColor: theme.brand },
  percent: { minWidth: 40, textAlign: 'right', fontSize: 13, lineHeight: 18, fontWeight: '600', color: theme.brandText, fontVariant: ['tabular-nums'] },
  figure: { flexShrink: 1, minWidth: 88 },
  value: { fontSize: 18, lineHeight: 26, fontWeight: '700' },
  main: { flex: 1 },
}));
