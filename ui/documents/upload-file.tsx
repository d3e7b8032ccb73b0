import { router } from 'expo-router';
import { ActivityIndicator, View } from 'react-native';
import { Icon } from '@/ui/controls/icon';
import { Pressable } from '@/ui/controls/pressable';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { useTheme } from '@/ui/providers/theme';
import { formatFileSize } from '@/utils/documents/display';
import { MOST_TEXT } from '@/utils/documents/upload';
import { DOCUMENT_UPLOAD_EXTENSIONS } from '@/utils/files/file-types';
import type { OpenFileInfo } from '@/utils/files/open-files';
import { serviceAddress } from '@/utils/http/config';
import { KindTile } from './kind-tile';

interface UploadFileProps {
  file: OpenFileInfo | undefined;
  choosing: boolean;
  choose: () => void;
}

/** The place of the file: empty, or with the one that goes up. */
export function UploadFile({ file, choosing, choose }: UploadFileProps) {
  const { t, currentLanguage } = useLanguage();
  const { theme } = useTheme();
  const styles = useStyles();
  const guide = serviceAddress('documentUploadGuideUrl');
  const types = DOCUMENT_UPLOAD_EXTENSIONS.map((ext) => ext.toUpperCase()).join(', ');

  const openGuide = () =>
    router.push({
      pathname: '/explore-webview',
      params: { url: guide, title: t('documentUpload.externalFileGuideLink'), fullScreen: '0' },
    });

  return (
    <View style={styles.card}>
      <Text variant="heading" role="heading">
        {t('documentUpload.selectFile')}
      </Text>
      <Text style={styles.quiet}>{t('documentUpload.supportedTypes', { types, max: MOST_TEXT })}</Text>
      {file ? (
        <Pressable label={`${t('documentUpload.selectFile')}: ${file.name}`} disabled={choosing} onPress={choose} style={styles.file}>
          <KindTile ext={file.ext} />
          <View style={styles.texts}>
            <Text numberOfLines={2} style={styles.name}>
              {file.name}
            </Text>
            <Text style={styles.quiet}>{`${file.ext.toUpperCase()} · ${formatFileSize(file.size, currentLanguage)}`}</Text>
          </View>
          <Icon name="swap-horizontal" color="textSecondary" />
        </Pressable>
      ) : (
        <>
          <Pressable label={t('documentUpload.tapToSelect')} disabled={choosing} onPress={choose} style={styles.empty}>
            {choosing ? <ActivityIndicator color={theme.brand} /> : <Icon name="cloud-upload-outline" size={32} color="brand" />}
            <Text style={styles.invitation}>{t('documentUpload.tapToSelect')}</Text>
          </Pressable>
          {guide !== '' && (
            <Pressable label={t('documentUpload.externalFileGuideLink')} role="link" onPress={openGuide} style={styles.guide}>
              <Text style={styles.link}>{t('documentUpload.externalFileGuideLink')}</Text>
            </Pressable>
          )}
        </>
      )}
    </View>
  );
}

const useStyles = makeStyles((theme) => ({
  card: { gap: 8, padding: 16, borderRadius: 16, backgroundColor: theme.card },
  quiet: { fontSize: 13, lineHeight: 18, color: theme.textSecondary },
  file: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 4, padding: 12, borderRadius: 12, backgroundColor: theme.fill },
  texts: { flex: 1, gap: 2 },
  name: { fontSize: 15, lineHeight: 20, fontWeight: '600' },
  empty: {
    minHeight: 112,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    marginTop: 4,
    borderRadius: 12,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: theme.brand,
    backgroundColor: theme.brandSoft,
  },
  invitation: { fontSize: 15, lineHeight: 20, fontWeight: '600', color: theme.brandText },
  guide: { minHeight: 44, justifyContent: 'center', alignSelf: 'center' },
  link: { fontSize: 14, lineHeight: 20, color: theme.brandText, textDecorationLine: 'underline', textAlign: 'center' },
}));
