import { Image, View } from 'react-native';
import type { EducationalSystem } from '@/api/schools';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useFont } from '@/ui/providers/font';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { formatSystemName } from '@/utils/explore/tools';
import { beginOpeningSystem } from '@/utils/explore/school-system';
import { useBusy } from '@/utils/shell/use-busy';

interface SystemBannerProps {
  systems: Partial<EducationalSystem>[];
  onOpen: () => void;
}

/** One press leads to the school's own system. Its picture is light in both themes, and so its texts are dark. */
export function SystemBanner({ systems, onOpen }: SystemBannerProps) {
  const { t } = useLanguage();
  const { fontFamily } = useFont();
  const styles = useStyles();
  const [, whileOpening] = useBusy();
  const title = t('explore.educationalSystem');
  const which =
    systems.length === 1
      ? formatSystemName(systems[0], title)
      : t('explore.educationalSystemCount', { count: systems.length });

  const open = async () => {
    if (await beginOpeningSystem()) onOpen();
  };

  return (
    <Pressable label={`${title}, ${which}`} style={styles.banner} onPress={() => whileOpening(open)}>
      <Image
        source={require('@/assets/images/explore-educational-system-banner.png')}
        style={styles.picture}
        resizeMode="cover"
        aria-hidden
      />
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={[styles.title, !!fontFamily && styles.plain]}>
            {title}
          </Text>
          <Icon name="arrow-forward" size={18} color="#1677FF" />
        </View>
        <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.which}>
          {which}
        </Text>
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles(() => ({
  banner: {
    width: '100%',
    aspectRatio: 4.4,
    borderRadius: 16,
    overflow: 'hidden',
    justifyContent: 'center',
    backgroundColor: '#E3EFFF',
  },
  picture: { position: 'absolute', width: '100%', height: '100%' },
  texts: { width: '56%', paddingLeft: 16, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flexShrink: 1, fontSize: 17, lineHeight: 22, fontWeight: '700', color: '#111827' },
  plain: { fontWeight: '400' },
  which: { fontSize: 13, lineHeight: 18, color: '#4B5565' },
}));
