import { View } from 'react-native';
import type { PostMode } from '@/api/community';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

const MODES: PostMode[] = ['post', 'question', 'event'];

/** What kind of post it is going to be. */
export function ModeSwitch({ mode, onChange }: { mode: PostMode; onChange: (mode: PostMode) => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View role="radiogroup" style={styles.modes}>
      {MODES.map((one) => {
        const title = t(`community.compose.modes.${one}`);
        const isChosen = one === mode;
        return (
          <Pressable
            key={one}
            label={title}
            role="radio"
            checked={isChosen}
            onPress={() => onChange(one)}
            style={[styles.mode, isChosen && styles.chosen]}
          >
            <Text variant="label" maxFontSizeMultiplier={1.3} style={[styles.text, isChosen && styles.chosenText]}>
              {title}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  modes: { flexDirection: 'row', padding: 3, borderRadius: 12, backgroundColor: theme.fill },
  mode: { flex: 1, minHeight: 44, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  chosen: { backgroundColor: '#111827' },
  text: { color: theme.textSecondary },
  chosenText: { color: '#fff', fontWeight: '700' },
}));
