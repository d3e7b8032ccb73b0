import { useWindowDimensions, View } from 'react-native';
import type { ExploreSubmission } from '@/api/explore-submissions';
import { CloseButton } from '@/ui/controls/close-button';
import { Loading } from '@/ui/controls/loading';
import { Sheet } from '@/ui/controls/sheet';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { chineseFirst } from '@/utils/support/records';
import { Conversation } from './conversation';
import { RecordState } from './record-state';
import type { RecordDetail } from './use-record-detail';
import type { TicketReply } from './use-ticket-reply';

interface RecordSheetProps {
  detail: RecordDetail;
  onClose: () => void;
  reply: TicketReply;
}

/** Of the screen; a conversation takes all of it from the beginning, so that nothing jumps. */
const HEIGHT = 0.85;
const HEAD = 84;

/** One thing that the student has sent, and what has become of it. */
export function RecordSheet({ detail, onClose, reply }: RecordSheetProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const height = useWindowDimensions().height * HEIGHT - HEAD;
  const record = detail.at === 'closed' ? undefined : detail.record;
  const isTicket = record && 'ticket' in record;
  return (
    <Sheet
      visible={detail.at !== 'closed'}
      onClose={onClose}
      scroll={!isTicket}
      head={
        <View style={styles.head}>
          <View style={styles.side} />
          <Text variant="heading" role="heading" style={styles.title}>
            {t(isTicket ? 'feedback.detailTitle' : 'featureSubmit.detailTitle')}
          </Text>
          <CloseButton onPress={onClose} />
        </View>
      }
    >
      {isTicket ? (
        <View style={[styles.conversation, { height }]}>
          {detail.at === 'open' ? (
            <Conversation key={record.ticket._id} ticket={record.ticket} reply={reply} />
          ) : (
            <Loading text={t('common.loading')} />
          )}
        </View>
      ) : detail.at === 'open' && record ? (
        <SubmissionDetail submission={record.submission} />
      ) : (
        <Loading text={t('common.loading')} />
      )}
    </Sheet>
  );
}

function SubmissionDetail({ submission }: { submission: ExploreSubmission }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { type, title_i18n, description_i18n, code_or_link, content, admin_note } = submission;
  const blocks =
    type === 'feature'
      ? ([
          ['featureSubmit.featureNameLabel', chineseFirst(title_i18n) ?? '-'],
          ['featureSubmit.descLabel', chineseFirst(description_i18n)],
          ['featureSubmit.codeOrLinkLabel', code_or_link],
        ] as const)
      : ([['featureSubmit.demandContentLabel', content]] as const);
  return (
    <View style={styles.blocks}>
      <RecordState record={{ submission }} />
      {[...blocks, ['featureSubmit.adminNoteLabel', admin_note] as const].map(
        ([label, text]) =>
          text && (
            <View key={label} style={styles.block}>
              <Text variant="secondary">{t(label)}</Text>
              <Text selectable style={styles.text}>
                {text}
              </Text>
            </View>
          ),
      )}
    </View>
  );
}

const useStyles = makeStyles(() => ({
  head: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', paddingHorizontal: 12, paddingTop: 4 },
  side: { width: 44 },
  title: { flex: 1, textAlign: 'center' },
  conversation: { flexShrink: 1 },
  blocks: { gap: 16, paddingBottom: 16 },
  block: { gap: 4 },
  text: { fontSize: 16, lineHeight: 24 },
}));
