import { Image } from 'expo-image';
import { useRef, useState, type ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import Animated from 'react-native-reanimated';
import type { FeedbackRecord } from '@/api/feedback';
import { Button } from '@/ui/controls/button';
import { Mascot } from '@/ui/controls/mascot';
import { Text } from '@/ui/controls/text';
import { TextInput } from '@/ui/controls/text-input';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { readTicket } from '@/utils/support/forms';
import { RecordState } from './record-state';
import type { TicketReply } from './use-ticket-reply';

interface ConversationProps {
  ticket: FeedbackRecord;
  reply: TicketReply;
}

/** A ticket, read like any chat: the student's words at the right, support's at the left, the newest below. */
export function Conversation({ ticket, reply }: ConversationProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const list = useRef<ScrollView>(null);
  const { content, attachments = [], replies = [] } = ticket;
  const [countAtFirst] = useState(replies.length);
  const hasGrown = replies.length > countAtFirst;
  /** A phone may tell of a new reply a moment before it stands there. */
  const showNewest = () => requestAnimationFrame(() => list.current?.scrollToEnd({ animated: hasGrown }));

  return (
    <>
      <ScrollView
        ref={list}
        style={styles.list}
        contentContainerStyle={styles.bubbles}
        keyboardShouldPersistTaps="handled"
        onContentSizeChange={showNewest}
        onLayout={showNewest}
      >
        <RecordState record={{ ticket }} />
        <Bubble isOwn name={t('feedback.feedbackContentLabel')}>
          {readTicket(content, t)}
        </Bubble>
        {attachments.length > 0 && (
          <View style={styles.pictures}>
            <Text style={styles.name}>{t('feedback.attachmentsLabel')}</Text>
            {attachments.slice(0, 6).map(({ url }, place) => (
              <Image
                key={place}
                source={{ uri: url }}
                accessibilityLabel={`${t('feedback.attachmentsLabel')} ${place + 1}`}
                style={styles.picture}
              />
            ))}
          </View>
        )}
        <View style={styles.divider}>
          <View style={styles.line} />
          <Text role="heading" style={styles.section}>
            {t('feedback.replyFromAdmin')}
          </Text>
          <View style={styles.line} />
        </View>
        {replies.map((reply, place) => {
          const isOwn = reply.sender_type === 'user';
          return (
            <Animated.View key={`${place} ${reply.create_time}`} style={place >= countAtFirst && arriving}>
              <Bubble isOwn={isOwn} name={t(isOwn ? 'feedback.replyFromMe' : 'feedback.replyFromSupport')}>
                {reply.content}
              </Bubble>
            </Animated.View>
          );
        })}
        {replies.length === 0 && (
          <Text variant="secondary" style={styles.noReply}>
            {t('feedback.noReply')}
          </Text>
        )}
      </ScrollView>
      <ReplyForm ticket={ticket} reply={reply} />
    </>
  );
}

function Bubble({ isOwn, name, children }: { isOwn: boolean; name: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={[styles.message, isOwn && styles.ownMessage]}>
      {!isOwn && (
        <View style={styles.face}>
          <Mascot mood="guest" size={32} />
        </View>
      )}
      <View style={[styles.words, isOwn && styles.ownWords]}>
        <Text style={styles.name}>{name}</Text>
        <View style={[styles.bubble, isOwn ? styles.ownBubble : styles.theirBubble]}>
          <Text selectable style={styles.text}>
            {children}
          </Text>
        </View>
      </View>
    </View>
  );
}

function ReplyForm({ ticket, reply: { text, change, sending, send } }: ConversationProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const isClosed = ticket.status === 'closed';
  // Support may close it while the student is writing. On a phone nothing can be copied from a field that stands still.
  const isStill = isClosed && !text;

  return (
    <View style={styles.form}>
      <Text style={styles.formLabel}>{t('feedback.replyInputLabel')}</Text>
      <TextInput
        framed
        multiline
        label={t('feedback.replyInputLabel')}
        placeholder={t('feedback.replyInputPlaceholder')}
        maxLength={5000}
        editable={!isStill && !sending}
        value={text}
        onChangeText={change}
        style={[styles.input, isStill && styles.pale]}
      />
      <Button
        title={t(isClosed ? 'feedback.replyClosed' : 'feedback.submitReply')}
        busy={sending}
        disabled={isClosed || !text.trim()}
        onPress={send}
      />
    </View>
  );
}

const arriving = {
  animationName: { from: { opacity: 0, transform: [{ translateY: 24 }] }, to: { opacity: 1, transform: [{ translateY: 0 }] } },
  animationDuration: 200,
} as const;

const useStyles = makeStyles((theme, isDark) => ({
  list: { flex: 1 },
  bubbles: { gap: 16, paddingHorizontal: 20, paddingBottom: 16 },
  message: { flexDirection: 'row', gap: 8 },
  ownMessage: { justifyContent: 'flex-end' },
  /** On a level with the bubble, below the name. */
  face: { paddingTop: 20 },
  words: { flexShrink: 1, maxWidth: '75%', gap: 4, alignItems: 'flex-start' },
  ownWords: { alignItems: 'flex-end' },
  name: { fontSize: 12, lineHeight: 16, paddingHorizontal: 2, color: theme.textSecondary },
  /** An address without a blank breaks, too. */
  bubble: { maxWidth: '100%', paddingHorizontal: 14, paddingVertical: 8, borderRadius: 16 },
  ownBubble: { borderTopRightRadius: 4, backgroundColor: isDark ? '#23467a' : '#dbe9ff' },
  theirBubble: { borderTopLeftRadius: 4, backgroundColor: theme.fill },
  text: { fontSize: 15, lineHeight: 22 },
  pictures: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'flex-end', gap: 8, marginTop: -8 },
  picture: { width: 52, height: 52, borderRadius: 10, borderWidth: 1, borderColor: theme.separator },
  divider: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  line: { flex: 1, height: 1, backgroundColor: theme.separator },
  section: { fontSize: 14, lineHeight: 20, fontWeight: '600', color: theme.textSecondary },
  noReply: { textAlign: 'center', paddingVertical: 24 },
  form: {
    gap: 8,
    paddingTop: 8,
    paddingHorizontal: 20,
    borderTopWidth: 1,
    borderTopColor: theme.separator,
  },
  formLabel: { fontSize: 15, lineHeight: 20 },
  input: { minHeight: 48, maxHeight: 112 },
  pale: { opacity: 0.45 },
}));
