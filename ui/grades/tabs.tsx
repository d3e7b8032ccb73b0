import { View } from 'react-native';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

export type GradeTab = 'report' | 'analysis';

const TABS = { report: 'grade.reportTab', analysis: 'grade.analysisTab' } as const;

export function GradeTabs({ tab, onChange }: { tab: GradeTab; onChange: (tab: GradeTab) => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View role="tablist" style={styles.tabs}>
      {(Object.keys(TABS) as GradeTab[]).map((one) => (
        <Pressable
          key={one}
          label={t(TABS[one])}
          role="tab"
          selected={one === tab}
          onPress={() => onChange(one)}
          style={[styles.tab, one === tab && styles.chosen]}
        >
          <Text style={[styles.text, one === tab && styles.chosenText]}>{t(TABS[one])}</Text>
        </Pressable>
      ))}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  tabs: { flexDirection: 'row', padding: 4, borderRadius: 14, backgroundColor: theme.card },
  tab: { flex: 1, minHeight: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 10 },
  chosen: { backgroundColor: theme.brandFill },
  text: { fontSize: 15, lineHeight: 20, color: theme.textSecondary },
  chosenText: { color: theme.onBrand, fontWeight: '600' },
}));
