import { Image } from 'expo-image';
import { ActivityIndicator, View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { isUploading, type Picture, type Pictures } from '@/utils/files/use-pictures';

interface PicturesFieldProps {
  field: Pictures;
  hint?: string;
}

/** Screenshots, each with its way to the server. */
export function PicturesField({ hint, field: { pictures, pick, canAdd, remove } }: PicturesFieldProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <View>
      <Text style={styles.label}>{t('feedback.attachmentsLabel')}</Text>
      {hint && <Text style={styles.hint}>{hint}</Text>}
      <View style={styles.grid}>
        {pictures.map((picture, place) => (
          <Thumbnail
            key={picture.key}
            picture={picture}
            label={`${t('feedback.attachmentsLabel')} ${place + 1}`}
            onRemove={() => remove([picture])}
          />
        ))}
        <View style={styles.cell}>
          <Pressable
            label={t('feedback.addAttachment')}
            disabled={!canAdd}
            onPress={pick}
            style={[styles.picture, styles.add, !canAdd && styles.faded]}
          >
            <Icon name="image-outline" size={22} color="textSecondary" />
            <Text maxFontSizeMultiplier={1.1} style={styles.small}>
              {t('feedback.addAttachment')}
            </Text>
          </Pressable>
        </View>
      </View>
    </View>
  );
}

interface ThumbnailProps {
  picture: Picture;
  label: string;
  onRemove: () => void;
}

function Thumbnail({ picture, label, onRemove }: ThumbnailProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  const { localUri, url } = picture;
  const uploading = isUploading(picture);
  return (
    <View style={styles.cell}>
      <View style={styles.picture}>
        <Image source={{ uri: localUri }} accessibilityLabel={label} style={styles.image} />
        {!url && (
          <View role="status" style={[styles.mask, !uploading && styles.failed]}>
            {uploading && <ActivityIndicator size="small" color="#fff" />}
            <Text maxFontSizeMultiplier={1.1} style={[styles.small, styles.onMask]}>
              {t(uploading ? 'feedback.uploading' : 'feedback.uploadFailed')}
            </Text>
          </View>
        )}
      </View>
      {!uploading && (
        <Pressable label={`${t('common.delete')} ${label}`} onPress={onRemove} style={styles.remove}>
          <View style={styles.cross}>
            <Icon name="close" size={16} color="#fff" />
          </View>
        </Pressable>
      )}
    </View>
  );
}

/** Of a picture; the cross reaches beyond its corner by half of `GAP`. */
const SIZE = 72;
const GAP = 12;

const useStyles = makeStyles((theme) => ({
  label: { fontSize: 15, lineHeight: 20 },
  hint: { fontSize: 13, lineHeight: 18, marginTop: 4, color: theme.textHint },
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginRight: -GAP },
  cell: { width: SIZE + GAP, paddingTop: GAP },
  picture: { width: SIZE, height: SIZE, borderRadius: 12, borderWidth: 1, borderColor: theme.separator, overflow: 'hidden' },
  image: { width: '100%', height: '100%' },
  add: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderStyle: 'dashed',
    borderColor: theme.border,
  },
  faded: { opacity: 0.45 },
  small: { fontSize: 12, lineHeight: 14, textAlign: 'center', color: theme.textSecondary },
  mask: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    padding: 2,
    backgroundColor: 'rgba(15, 23, 42, 0.6)',
  },
  failed: { backgroundColor: 'rgba(196, 32, 24, 0.85)' },
  onMask: { color: '#fff', fontWeight: '500' },
  remove: { position: 'absolute', top: 0, right: 0, width: 44, height: 44, alignItems: 'flex-end', padding: 4 },
  cross: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center', backgroundColor: '#111827' },
}));
