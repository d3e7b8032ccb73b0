import { router, Stack, useFocusEffect, useLocalSearchParams } from 'expo-router';
import { useCallback } from 'react';
import { Loading } from '@/ui/controls/loading';
import { useLanguage } from '@/ui/providers/language';
import { findMarketplaceConversation } from '@/utils/explore/marketplace';
import { RequestError } from '@/utils/http/request';
import { backToFormOr } from '@/utils/shell/leave-question';
import { tellFailure } from '@/utils/shell/tell-failure';

/** A link to a conversation of the market leads on to it, or else to the tab that the market stands in. */
export default function MarketplaceChatRedirect() {
  const { conversationId } = useLocalSearchParams<{ conversationId?: string }>();
  const { currentLanguage } = useLanguage();

  // Below another page it waits, and looks anew on the way back.
  useFocusEffect(
    useCallback(() => {
      let isCurrent = true;
      findMarketplaceConversation(String(conversationId ?? ''), currentLanguage).then(
        (params) => isCurrent && router.replace({ pathname: '/explore-webview-plus', params }),
        (error) => {
          if (!isCurrent) return;
          backToFormOr('/(tabs)/explore');
          // A conversation that isn't there says nothing.
          if (error instanceof RequestError) tellFailure(error);
        },
      );
      return () => {
        isCurrent = false;
      };
    }, [conversationId, currentLanguage]),
  );

  return (
    <>
      <Stack.Screen options={{ headerShown: false }} />
      <Loading />
    </>
  );
}
