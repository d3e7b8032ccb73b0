import { useRef } from 'react';
import { View } from 'react-native';
import { AppWebView, type AppWebViewHandle } from '@/ui/controls/web-view';
import { makeStyles } from '@/ui/providers/styles';
import { DESKTOP_USER_AGENT } from '@/utils/browser/browser';
import { requestRecords } from '@/utils/import/page/student-records';
import { handleServiceMessage, mayVisit, recordAddresses, roleAddress } from '@/utils/import/student-service';
import type { WebImport } from '@/utils/import/web-import';
import { useStoreValue } from '@/utils/shell/store';

/** Fetches records from a second system of the university, where the student is signed in as well. */
export function StudentService({ screen }: { screen: WebImport }) {
  const styles = useStyles();
  const webView = useRef<AppWebViewHandle>(null);
  const request = useStoreValue(screen.state, ({ serviceRequest }) => serviceRequest);
  if (!request) return null;

  return (
    <View style={styles.hidden} pointerEvents="none" aria-hidden importantForAccessibility="no-hide-descendants">
      <AppWebView
        key={request.requestId}
        ref={webView}
        source={{ uri: roleAddress() }}
        showTopProgress={false}
        saveFormDataDisabled
        domStorageEnabled
        mixedContentMode="never"
        userAgent={DESKTOP_USER_AGENT}
        // Nobody sees this page: it mustn't lead into other apps either.
        originWhitelist={['*']}
        onShouldStartLoadWithRequest={({ url }) => mayVisit(url)}
        onLoadEnd={({ nativeEvent }) => {
          if (!request.visit.arrive(nativeEvent.url)) return;
          webView.current?.injectJavaScript(requestRecords(request.requestId, recordAddresses()));
        }}
        onMessage={({ nativeEvent }) => handleServiceMessage(screen, nativeEvent.data)}
      />
    </View>
  );
}

const useStyles = makeStyles(() => ({
  hidden: { position: 'absolute', top: -2, left: -2, width: 1, height: 1, opacity: 0, overflow: 'hidden' },
}));
