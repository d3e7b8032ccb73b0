import { memo } from 'react';
import { useWindowDimensions, View } from 'react-native';
import type { NotificationRecord } from '@/api/user';
import { resolveRemoteText } from '@/i18n/remote-text';
import { Icon } from '@/ui/controls/icon';
import { signColors } from '@/ui/controls/sign-colors';
import { SwipeRow, type SwipeAction } from '@/ui/controls/swipe-row';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { formatMessageTime, getMessageSign, isBroadcast, summarizeMessage } from '@/utils/notifications/messages';

export interface MessageActions {
  open: (message: NotificationRecord) => void;
  markRead: (message: NotificationRecord) => void;
  remove: (message: NotificationRecord) => void;
}

interface MessageRowProps extends MessageActions {
  message: NotificationRecord;
  isFirst: boolean;
  isLast: boolean;
  /** Deleted: it folds away before it leaves the list. */
  isLeaving: boolean;
}

/** The same for all rows, higher for who reads larger letters. */
const useRowHeight = () => Math.round(30 + 42 * Math.max(1, useWindowDimensions().fontScale));

/** One message of the inbox. A row stays as it is while others come and go: there may be thousands. */
export const MessageRow = memo(function MessageRow({ message, isFirst, isLast, isLeaving, ...act }: MessageRowProps) {
  const { t, currentLanguage } = useLanguage();
  const { isDark } = useTheme();
  const styles = useStyles();
  const height = useRowHeight();
  const { icon, colour } = getMessageSign(message.type, t);
  const { sign, tile } = signColors(colour, isDark);
  const title = resolveRemoteText(message.title_i18n, currentLanguage, message.title) || t('messages.systemAnnouncement');
  const summary = summarizeMessage(resolveRemoteText(message.content_i18n, currentLanguage, message.content));
  const time = formatMessageTime(message.createdAt, currentLanguage);

  const actions: SwipeAction[] = [];
  if (!message.is_read) {
    const read = { title: t('messages.markRead'), icon: 'mail-open-outline', color: 'brandFill' } as const;
    actions.push({ ...read, onPress: () => act.markRead(message) });
  }
  if (!isBroadcast(message)) {
    const bin = { title: t('messages.delete'), icon: 'trash-outline', color: 'dangerFill' } as const;
    actions.push({ ...bin, onPress: () => act.remove(message) });
  }

  return (
    <SwipeRow
      actions={actions}
      title={title}
      label={[!message.is_read && t('messages.unread'), title, summary, time].filter(Boolean).join(', ')}
      onPress={() => act.open(message)}
      isLeaving={isLeaving}
      style={[{ height }, isFirst && styles.first, isLast && styles.last]}
      contentStyle={styles.row}
    >
      <View style={[styles.disc, { backgroundColor: tile }]}>
        <Icon name={icon} size={20} color={sign} />
        {!message.is_read && <View style={styles.dot} />}
      </View>
      <View style={[styles.texts, !isFirst && styles.line]}>
        <View style={styles.side}>
          <Text numberOfLines={1} style={[styles.title, !message.is_read && styles.unread]}>
            {title}
          </Text>
          <Text variant="caption">{time}</Text>
        </View>
        <View style={styles.side}>
          <Text variant="secondary" numberOfLines={1} style={styles.summary}>
            {summary}
          </Text>
          <Icon name="chevron-forward" size={16} color="textHint" />
        </View>
      </View>
    </SwipeRow>
  );
});

const useStyles = makeStyles((theme) => ({
  first: { borderTopLeftRadius: 16, borderTopRightRadius: 16 },
  last: { borderBottomLeftRadius: 16, borderBottomRightRadius: 16 },
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 16, backgroundColor: theme.card },
  disc: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  /** With its ring it stands out from the disc. */
  dot: {
    position: 'absolute',
    top: -2,
    right: -2,
    width: 12,
    height: 12,
    borderRadius: 6,
    borderWidth: 2,
    borderColor: theme.card,
    backgroundColor: '#ff3b30',
  },
  texts: { flex: 1, alignSelf: 'stretch', justifyContent: 'center', gap: 2, paddingRight: 16 },
  line: { borderTopWidth: 1, borderTopColor: theme.separator },
  side: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: { flex: 1, fontSize: 16, lineHeight: 22 },
  unread: { fontWeight: '600' },
  summary: { flex: 1 },
}));
