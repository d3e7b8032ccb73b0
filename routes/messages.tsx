import { router } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { userApi, type NotificationRecord } from '@/api/user';
import { Fold } from '@/ui/controls/fold';
import { HintCard } from '@/ui/controls/hint-card';
import { PagedList } from '@/ui/controls/paged-list';
import { Pressable } from '@/ui/controls/pressable';
import { Screen } from '@/ui/controls/screen';
import { SWIPE_TIME, SwipeArea, useSwipes } from '@/ui/controls/swipe-row';
import { Text } from '@/ui/controls/text';
import { MessageRow } from '@/ui/notifications/message-row';
import { PushBanner } from '@/ui/notifications/push-banner';
import { usePermission } from '@/ui/notifications/use-permission';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useUnreadCount } from '@/ui/providers/unread-count';
import { confirm } from '@/utils/dialogs';
import { deleted, savedOrFound } from '@/utils/http/lost-answer';
import { saved } from '@/utils/http/saved';
import { permissionTexts, requestNotificationPermissionWithExplanationAsync } from '@/utils/notification-scheduler';
import { initAndSavePushToken } from '@/utils/notifications/push-registration';
import { lastRead, markAsRead } from '@/utils/notifications/read-messages';
import { tellFailure } from '@/utils/shell/tell-failure';
import { useBusy } from '@/utils/shell/use-busy';
import { usePagedList } from '@/utils/shell/use-paged-list';
import { getReferencedId } from '@/utils/timetable/rows';

const MESSAGES_PAGE_SIZE = 20;

async function loadMessages(page: number, pageSize: number) {
  const { data, ...reply } = await userApi.getNotifications({ page, pageSize });
  const messages = Array.isArray(data) ? data.map((one) => ({ ...one, id: getReferencedId(one.id) })) : data;
  return { ...reply, data: messages };
}

const isAllRead = async () => (await saved(userApi.getUnreadCount())).data.count === 0 || undefined;

/** What the server wrote to the student, the newest first. */
export default function MessagesScreen() {
  const { t } = useLanguage();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { refresh } = useUnreadCount();
  const swipes = useSwipes();
  const [leaving, setLeaving] = useState<string>();
  const inbox = usePagedList(loadMessages, {
    idOf: ({ id }) => id,
    pageSize: MESSAGES_PAGE_SIZE,
    needsAccount: true,
  });
  const { change } = inbox;
  const last = (inbox.data?.length ?? 0) - 1;

  const permission = usePermission(refresh);
  const [bannerIsClosed, closeBanner] = useState(false);

  const showAsRead = (isMeant: (message: NotificationRecord) => boolean) =>
    change((messages) => messages.map((one) => (isMeant(one) ? { ...one, is_read: true } : one)));
  const showLastRead = useEffectEvent(() => showAsRead(({ id }) => id === lastRead.get().id));
  useEffect(() => lastRead.subscribe(() => showLastRead()), []);

  /** The message opens at once; a slow server marks it later. */
  function open(message: NotificationRecord) {
    router.navigate({ pathname: '/message-detail', params: { id: message.id } });
    if (!message.is_read) markAsRead(message.id).then(refresh, () => {});
  }

  const markRead = ({ id }: NotificationRecord) => {
    const closeRow = swipes.closeLater();
    return markAsRead(id).then(() => {
      closeRow();
      return refresh();
    }, tellFailure);
  };

  const markAllRead = () =>
    savedOrFound(userApi.markAllNotificationsAsRead(), isAllRead).then(() => {
      showAsRead(() => true);
      return refresh();
    }, tellFailure);

  async function remove({ id }: NotificationRecord) {
    const closeRow = swipes.closeLater();
    const question = { title: t('messages.deleteConfirmTitle'), message: t('messages.deleteConfirmMessage') };
    if (await confirm({ ...question, destructive: true })) {
      await deleted(userApi.deleteNotification(id), () => userApi.getNotificationById(id)).then(() => {
        setLeaving(id);
        setTimeout(() => change((messages) => messages.filter((one) => one.id !== id)), SWIPE_TIME);
        void refresh();
      }, tellFailure);
    }
    closeRow();
  }

  const [, whileAsking] = useBusy();
  const enablePush = () =>
    whileAsking(async () => {
      const isGiven = await requestNotificationPermissionWithExplanationAsync(permissionTexts());
      await permission.check();
      if (!isGiven) return;
      void initAndSavePushToken({ force: true });
      router.navigate('/notification-settings');
    });

  return (
    <Screen
      soft
      title={t('messages.title')}
      scroll={false}
      headerRight={() =>
        !inbox.guest && (
          <Pressable label={t('messages.markAllRead')} onPress={markAllRead} style={styles.all}>
            <Text maxFontSizeMultiplier={1.2} style={styles.allText}>
              {t('messages.markAllRead')}
            </Text>
          </Pressable>
        )
      }
    >
      <SwipeArea swipes={swipes}>
        <PagedList
          list={inbox}
          keyExtractor={({ id }) => id}
          renderItem={({ item, index }) => (
            <MessageRow
              message={item}
              isFirst={index === 0}
              isLast={index === last}
              isLeaving={item.id === leaving}
              open={open}
              markRead={markRead}
              remove={remove}
            />
          )}
          onScrollBeginDrag={swipes.close}
          ListHeaderComponent={
            // Stands there at once, before the student has aimed at a message.
            permission.permission && (
              <Fold open={permission.isMissing && !bannerIsClosed}>
                <PushBanner onEnable={enablePush} onClose={() => closeBanner(true)} />
              </Fold>
            )
          }
          empty={<HintCard picture="mail-open-outline" text={t('messages.empty')} />}
          contentContainerStyle={[styles.list, { paddingBottom: insets.bottom + 24 }]}
        />
      </SwipeArea>
    </Screen>
  );
}

const useStyles = makeStyles((theme) => ({
  list: { flexGrow: 1, padding: 16, width: '100%', maxWidth: 720, alignSelf: 'center' },
  all: { minWidth: 44, maxWidth: 112, minHeight: 44, alignItems: 'flex-end', justifyContent: 'center' },
  allText: { color: theme.brandText, fontSize: 14, lineHeight: 18, fontWeight: '500', textAlign: 'right' },
}));
