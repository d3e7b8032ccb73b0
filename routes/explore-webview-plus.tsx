import { Stack } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { shouldEnableWebViewRequestProxyForContext } from '@/modules/web-view-request-proxy';
import { BrowserToolbar } from '@/ui/browser/browser-toolbar';
import { useVisitBack } from '@/ui/browser/use-visit-back';
import { useVisitProxy } from '@/ui/browser/use-visit-proxy';
import { VisitPage } from '@/ui/browser/visit-page';
import { BackButton } from '@/ui/controls/back-button';
import { makeStyles } from '@/ui/providers/styles';
import { createVisit } from '@/utils/browser/visit';
import { forgetSignedPage, getSignedPage, mayFollow } from '@/utils/explore/auth-context';
import { handleMarketplaceMessage } from '@/utils/explore/marketplace';
import { isOn, textParam } from '@/utils/explore/params';
import { useStoreValue } from '@/utils/shell/store';
import { useRouteParams } from '@/utils/shell/use-route-params';

/** A page of the web with the tools of a browser below it. */
export default function ExploreWebViewPlusScreen() {
  const styles = useStyles();
  const params = useRouteParams();
  const url = textParam(params.url);
  const title = textParam(params.title);
  const [signed] = useState(() => getSignedPage(url));
  useEffect(forgetSignedPage, []);
  const uri = signed?.address ?? url;
  const needsProxy =
    !!url &&
    shouldEnableWebViewRequestProxyForContext(
      textParam(params.proxySchoolId),
      textParam(params.proxyEducationalSystemId),
      textParam(params.proxyRuleCode),
    );
  const [visit] = useState(() => createVisit(uri, needsProxy));
  const pageTitle = useStoreValue(visit.state, (now) => now.pageTitle);
  const { leave, stepBack } = useVisitBack(visit);
  useVisitProxy(visit, uri, needsProxy);
  // Turned on its side, the phone has its own buttons or the camera there.
  const { left, right } = useSafeAreaInsets();

  return (
    <View style={[styles.screen, { paddingLeft: left, paddingRight: right }]}>
      <Stack.Screen
        options={{
          title: title.trim() ? title : pageTitle,
          headerStyle: styles.header,
          headerLeft: () => <BackButton onPress={leave} />,
          gestureEnabled: false,
        }}
      />
      <View style={styles.line} />
      <VisitPage
        visit={visit}
        uri={uri}
        onBack={stepBack}
        mayFollow={signed && ((address) => mayFollow(signed, address))}
        onPageMessage={
          isOn(params.marketplaceMessaging)
            ? (message, sender) => void handleMarketplaceMessage(uri, message, sender)
            : undefined
        }
        clear={isOn(params.fullScreen)}
      />
      <BrowserToolbar browser={visit} hasPage={!!uri} />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1 },
  header: { backgroundColor: theme.card },
  line: { height: StyleSheet.hairlineWidth, backgroundColor: theme.border },
}));
