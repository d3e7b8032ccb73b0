import { Redirect } from 'expo-router';
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DiffuseBackground } from '@/ui/controls/diffuse-background';
import { useKeyboardRoom } from '@/ui/controls/keyboard-style';
import { PullToRefresh } from '@/ui/controls/pull-to-refresh';
import { AndroidTabBlurTarget, CUSTOM_TAB_BAR_RESERVED_SPACE } from '@/ui/controls/tab-bar';
import { useStableTopInset } from '@/ui/controls/use-stable-top-inset';
import { HOME_WIDTH } from '@/ui/home/calendar';
import { EditorPanel } from '@/ui/home/editor-panel';
import { HomeHeader } from '@/ui/home/header';
import { ModuleColumn } from '@/ui/home/module-column';
import { Sky } from '@/ui/home/sky';
import { useHomeUpkeep } from '@/ui/home/use-home-upkeep';
import { useStartup } from '@/ui/providers/startup';
import { useTheme } from '@/ui/providers/theme';
import { useFreshTable } from '@/ui/timetable/table-upkeep';
import { useHome } from '@/utils/home/home';
import { readHome } from '@/utils/home/reading';
import { refreshHome } from '@/utils/home/source-tables';

// So early, it mostly has come by the time that the page is drawn, and the classes are there at once.
void readHome();

export default function HomeScreen() {
  const { isReady, showHomePage } = useStartup();
  // The app opens here; a student who has hidden this tab begins with the timetable.
  if (isReady && !showHomePage) return <Redirect href="/(tabs)/schedule" />;
  return <Home />;
}

function Home() {
  const { isDark } = useTheme();
  const insets = useSafeAreaInsets();
  const top = useStableTopInset();
  const keyboard = useKeyboardRoom();
  const isRead = useHome((home) => home.isRead);
  const isEditing = useHome((home) => home.isEditing);
  useState(() => performance.mark('home:mount'));
  useFreshTable();
  useHomeUpkeep();
  return (
    <AndroidTabBlurTarget currentRoute="index">
      {!isDark && <Sky />}
      <DiffuseBackground visible={!isDark} />
      <ScrollView
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={{ marginBottom: keyboard }}
        contentContainerStyle={[
          styles.column,
          { paddingTop: top + 4, paddingBottom: insets.bottom + CUSTOM_TAB_BAR_RESERVED_SPACE + 12 },
        ]}
        refreshControl={<PullToRefresh onRefresh={refreshHome} enabled={!isEditing} top={top} />}
      >
        <HomeHeader />
        {isEditing && <EditorPanel />}
        {isRead && <ModuleColumn />}
      </ScrollView>
    </AndroidTabBlurTarget>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%', maxWidth: HOME_WIDTH, alignSelf: 'center', paddingHorizontal: 16, gap: 12 },
});
