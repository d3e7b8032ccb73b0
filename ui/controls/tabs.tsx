import { View } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { Pressable } from './pressable';
import { Text } from './text';
import { useLargeTexts } from './use-large-texts';

interface TabsProps<Value extends string> {
  tabs: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
}

/** The few parts of a page, of which one is shown. A long name takes two lines. */
export function Tabs<Value extends string>({ tabs, value, onChange }: TabsProps<Value>) {
  const styles = useStyles();
  const hasLargeTexts = useLargeTexts();
  return (
    <View role="tablist" style={styles.tabs}>
      {tabs.map((tab) => (
        <Pressable
          key={tab.value}
          label={tab.label}
          role="tab"
          selected={tab.value === value}
          onPress={() => onChange(tab.value)}
          style={[styles.tab, hasLargeTexts && styles.natural, tab.value === value && styles.chosen]}
        >
          <Text maxFontSizeMultiplier={1.2} style={[styles.text, tab.value === value && styles.chosenText]}>
            {tab.label}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  tabs: { flexDirection: 'row', padding: 4, borderRadius: 14, backgroundColor: theme.card },
  tab: { flex: 1, minHeight: 44, paddingVertical: 4, alignItems: 'center', justifyContent: 'center', borderRadius: 10 },
  /** As wide as its name needs, and they share the rest. */
  natural: { flex: 0, flexGrow: 1, flexShrink: 1, flexBasis: 'auto' },
  chosen: { backgroundColor: theme.brandFill },
  text: { fontSize: 15, lineHeight: 20, textAlign: 'center', color: theme.textSecondary },
  chosenText: { color: theme.onBrand, fontWeight: '600' },
}));
