import { Stack } from 'expo-router';
import { useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useVisitBack } from '@/ui/browser/use-visit-back';
import { VisitPage } from '@/ui/browser/visit-page';
import { BackButton } from '@/ui/controls/back-button';
import { Screen } from '@/ui/controls/screen';
import { createVisit } from '@/utils/browser/visit';
import { isOn, textParam } from '@/utils/explore/params';
import { useStoreValue } from '@/utils/shell/store';
import { useRouteParams } from '@/utils/shell/use-route-params';

/** A page of help with nothing around it but its title and the way back. */
export default function ExploreWebViewScreen() {
  const insets = useSafeAreaInsets();
  const params = useRouteParams();
  const url = textParam(params.url);
  const title = textParam(params.title);
  const [visit] = useState(() => createVisit(url));
  const pageTitle = useStoreValue(visit.state, (now) => now.pageTitle);
  const { stepBack } = useVisitBack(visit);

  return (
    <Screen soft scroll={false} title={title.trim() ? title : pageTitle}>
      <Stack.Screen options={{ headerLeft: () => <BackButton onPress={stepBack} />, gestureEnabled: false }} />
      <VisitPage
        plain
        visit={visit}
        uri={url}
        onBack={stepBack}
        clear={isOn(params.fullScreen)}
        style={{ marginBottom: insets.bottom }}
      />
    </Screen>
  );
}
