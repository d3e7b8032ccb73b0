import { View } from 'react-native';
import { Text } from '@/ui/controls/text';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { socialKindMeta, type SocialKind } from '@/utils/community/social-posts';

/** The accents themselves are too weak for a text on their own wash. */
const SHADES = {
  buddy: { light: '#B3430C', dark: '#FF9A66' },
  need: { light: '#1D5FCC', dark: '#82B1FF' },
  market: { light: '#7A5A00', dark: '#FACC15' },
  topic: { light: '#6A3FD6', dark: '#B79CFF' },
} satisfies Record<SocialKind, object>;

/** A kind's colour for texts. */
export const useKindShade = (kind: SocialKind) => SHADES[kind][useTheme().actualTheme];

export function KindChip({ kind, title }: { kind: SocialKind; title: string }) {
  const styles = useStyles();
  const color = useKindShade(kind);
  return (
    <View style={[styles.chip, { backgroundColor: socialKindMeta[kind].lightAccent }]}>
      <Text maxFontSizeMultiplier={1.4} style={[styles.text, { color }]}>
        {title}
      </Text>
    </View>
  );
}

const useStyles = makeStyles(() => ({
  chip: { minHeight: 24, paddingHorizontal: 10, paddingVertical: 2, borderRadius: 12, justifyContent: 'center' },
  text: { fontSize: 12, lineHeight: 18, fontWeight: '600' },
}));
