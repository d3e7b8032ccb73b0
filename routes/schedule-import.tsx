import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ExtractButton, ParseProgress } from '@/ui/import/extraction';
import { ImportHeader } from '@/ui/import/header';
import { LocalParse } from '@/ui/import/local-parse';
import { NoticeBar } from '@/ui/import/notice-bar';
import { PageArea } from '@/ui/import/page-area';
import { ScriptDialog } from '@/ui/import/script-dialog';
import { StudentService } from '@/ui/import/student-service';
import { ImportToolbar } from '@/ui/import/toolbar';
import { useWebImport } from '@/ui/import/use-web-import';
import { makeStyles } from '@/ui/providers/styles';

/** The student signs in to the school's own system here, opens the timetable and imports it. */
export default function ScheduleImportScreen() {
  const { mode } = useLocalSearchParams<{ mode?: string | string[] }>();
  const screen = useWebImport([mode].flat()[0] === 'grade' ? 'grade' : 'schedule');
  const styles = useStyles();
  // Turned on its side, the phone has its own buttons or the camera there.
  const { left, right } = useSafeAreaInsets();
  return (
    <View style={[styles.screen, { paddingLeft: left, paddingRight: right }]}>
      <ImportHeader screen={screen} />
      <NoticeBar screen={screen} />
      <View style={styles.page}>
        <PageArea screen={screen} />
        <ExtractButton screen={screen} />
      </View>
      <ImportToolbar screen={screen} />
      <LocalParse screen={screen} />
      <ParseProgress screen={screen} />
      <ScriptDialog screen={screen} />
      <StudentService screen={screen} />
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  screen: { flex: 1, backgroundColor: theme.background },
  page: { flex: 1 },
}));
