import { useLocalSearchParams, type Href } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { userApi } from '@/api/user';
import { resolveRemoteText } from '@/i18n/remote-text';
import { Button } from '@/ui/controls/button';
import { HintCard } from '@/ui/controls/hint-card';
import { Screen } from '@/ui/controls/screen';
import { buildMessageDetailHtml } from '@/ui/notifications/message-page';
import { useLanguage } from '@/ui/providers/language';
import { useTheme } from '@/ui/providers/theme';
import { useUnreadCount } from '@/ui/providers/unread-count';
import { IsolatedPage } from '@/ui/shell/isolated-page';
import { toastError } from '@/utils/dialogs';
import { saved } from '@/utils/http/saved';
import { getActionTarget } from '@/utils/notifications/messages';
import { markAsRead } from '@/utils/notifications/read-messages';
import { openFromAbove } from '@/utils/shell/leave-question';
import { openOutside } from '@/utils/shell/open-outside';
import { useBusy } from '@/utils/shell/use-busy';
import { useLoad } from '@/utils/shell/use-load';

/** Milliseconds. */
const OPENING = 800;

/** One message of the inbox, which is read from now on. */
export default function MessageDetailScreen() {
  const { id = '' } = useLocalSearchParams<{ id?: string }>();
  const { t, currentLanguage } = useLanguage();
  const { isDark, theme } = useTheme();
  const insets = useSafeAreaInsets();
  const { refresh } = useUnreadCount();
  const load = async () => (id ? (await saved(userApi.getNotificationById(id))).data : undefined);
  const message = useLoad(load, [id, currentLanguage], { needsAccount: true });
  const { data } = message;

  const isUnread = data?.is_read === false;
  const markRead = useEffectEvent(() => {
    markAsRead(id).then(refresh, () => {});
  });
  useEffect(() => {
    if (isUnread) markRead();
  }, [isUnread, id]);

  const target = data?.action_value?.trim();
  const hasAction = !!target && !!data?.action_type && data.action_type !== 'none';

  const [, whileOpening] = useBusy();
  const handleMessageAction = () =>
    whileOpening(async () => {
      const address = getActionTarget(data?.action_type, target ?? '');
      if (address && data?.action_type === 'path') openFromAbove(address as Href);
      else if (!address || !(await openOutside(address))) toastError(t('messages.actionOpenFailed'));
      // The other page takes a moment to cover this one; until then a second tap would open it twice.
      await new Promise((resolve) => setTimeout(resolve, OPENING));
    });

  const background = isDark ? theme.background : theme.card;
  const look = {
    background,
    text: isDark ? '#ffffff' : '#303133',
    muted: theme.textHint,
    rule: isDark ? '#38383a' : '#e0e0e0',
    link: theme.brandText,
    covered: hasAction ? 0 : insets.bottom,
  };
  const text = {
    content: resolveRemoteText(data?.content_i18n, currentLanguage, data?.content),
    content_rich: resolveRemoteText(data?.content_rich_i18n, currentLanguage, data?.content_rich),
  };
  return (
    <Screen
      soft
      title={resolveRemoteText(data?.title_i18n, currentLanguage, data?.title) || t('messages.title')}
      state={message}
      scroll={false}
      footer={hasAction && <Button title={t('messages.actionButton')} onPress={handleMessageAction} />}
    >
      {data ? (
        <IsolatedPage html={buildMessageDetailHtml(text, currentLanguage, look)} background={background} />
      ) : (
        <HintCard picture="mail-open-outline" text={t('common.noData')} />
      )}
    </Screen>
  );
}
