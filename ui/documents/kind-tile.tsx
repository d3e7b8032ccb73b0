import createIconSet from '@expo/vector-icons/createIconSet';
import { View } from 'react-native';
import { SignFont } from '@/ui/controls/sign-font';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { getExtIcon, type KindIcon } from '@/utils/documents/display';

/** Of the font's two thousand signs. It is fetched with the first tile, so that the app's start doesn't wait for it. */
const GLYPHS: Record<KindIcon, number> = {
  architecture: 0xea3b,
  audiotrack: 0xe3a1,
  code: 0xe86f,
  description: 0xe873,
  'folder-zip': 0xeb2c,
  image: 0xe3f4,
  'insert-drive-file': 0xe24d,
  'menu-book': 0xea19,
  palette: 0xe40a,
  'picture-as-pdf': 0xe415,
  slideshow: 0xe41b,
  'table-chart': 0xe265,
  'text-snippet': 0xf1c6,
  videocam: 0xe04b,
};

const KindGlyph = createIconSet(
  GLYPHS,
  'material',
  require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/MaterialIcons.ttf'),
);

/** What kind of file a document is. In the dark the sign is white on the full colour, which would be too dark itself. */
export function KindTile({ ext, size = 44 }: { ext?: string; size?: number }) {
  const { isDark } = useTheme();
  const styles = useStyles();
  const { name, color } = getExtIcon(ext);
  const ground = { width: size, height: size, backgroundColor: isDark ? color : `${color}15` };
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={[styles.tile, ground]}>
      <SignFont load={KindGlyph.loadFont}>
        <KindGlyph name={name} size={size * 0.55} color={isDark ? '#fff' : color} />
      </SignFont>
    </View>
  );
}

const useStyles = makeStyles(() => ({
  tile: { borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
}));
