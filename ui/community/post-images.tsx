import { Image } from 'expo-image';
import { View } from 'react-native';
import type { PostImage } from '@/api/community';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';

/** One picture has the whole width; more of them stand three to a row. */
export function PostImages({ images = [] }: { images?: PostImage[] }) {
  const { t } = useLanguage();
  const styles = useStyles();
  const shown = images.filter(({ url }) => url).sort((a, b) => (a.order ?? 0) - (b.order ?? 0));
  if (!shown.length) return null;
  const isSingle = shown.length === 1;
  return (
    <View style={styles.pictures}>
      {shown.map(({ url }, place) => (
        <Image
          key={place}
          source={url}
          accessibilityLabel={t('community.photo', { number: place + 1, count: shown.length })}
          contentFit="cover"
          style={isSingle ? styles.single : styles.tile}
        />
      ))}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  /** A hair less than the room that three tiles leave: some phones round up, and the last one would drop to the next row. */
  pictures: { flexDirection: 'row', flexWrap: 'wrap', columnGap: '2.74%', rowGap: 10 },
  single: { width: '100%', aspectRatio: 1.42, borderRadius: 16, backgroundColor: theme.fill },
  tile: { width: '31.5%', aspectRatio: 1, borderRadius: 12, backgroundColor: theme.fill },
}));
