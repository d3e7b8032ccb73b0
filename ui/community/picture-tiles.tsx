import { Image } from 'expo-image';
import { ActivityIndicator, View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { isUploading, type Picture } from '@/utils/files/use-pictures';

/** The picked pictures, three to a row. A veil says which of them aren't there yet. */
export function PictureTiles({ pictures, onRemove }: { pictures: Picture[]; onRemove: (gone: Picture[]) => void }) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View style={styles.tiles}>
      {pictures.map((picture, place) => (
        <View key={picture.key} style={styles.tile}>
          <Image accessibilityLabel="" source={picture.localUri} contentFit="cover" style={styles.picture} />
          {!picture.url && (
            <View style={styles.veil} aria-live="polite">
              {isUploading(picture) ? (
                <ActivityIndicator color="#fff" />
              ) : (
                <Icon name="alert-circle" size={26} color="#ff8a8a" />
              )}
              <Text style={styles.state}>
                {isUploading(picture) ? t('community.compose.uploading') : t('community.compose.uploadFailed')}
              </Text>
            </View>
          )}
          <Pressable
            label={`${t('common.delete')} ${place + 1}`}
            onPress={() => onRemove([picture])}
            style={styles.remove}
          >
            <View style={styles.cross}>
              <Icon name="close" size={18} color="#fff" />
            </View>
          </Pressable>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  /** A hair less than the room that three tiles leave: some phones round up, and the last one would drop to the next row. */
  tiles: { flexDirection: 'row', flexWrap: 'wrap', columnGap: '2.74%', rowGap: 10 },
  tile: { width: '31.5%', aspectRatio: 1, borderRadius: 12, overflow: 'hidden', backgroundColor: theme.fill },
  picture: { width: '100%', height: '100%' },
  veil: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    right: 0,
    gap: 6,
    paddingTop: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.66)',
  },
  state: { color: '#fff', fontSize: 12, lineHeight: 16, textAlign: 'center' },
  remove: { position: 'absolute', top: 0, right: 0, width: 44, height: 44, alignItems: 'flex-end', padding: 6 },
  cross: {
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(17, 24, 39, 0.8)',
  },
}));
