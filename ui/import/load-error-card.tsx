import { ScrollView, View } from 'react-native';
import { Button } from '@/ui/controls/button';
import { Icon } from '@/ui/controls/icon';
import { Text } from '@/ui/controls/text';
import { useLanguage } from '@/ui/providers/language';
import { makeStyles } from '@/ui/providers/styles';
import { handleUrlInput } from '@/utils/import/school';
import { openAdaptationRequest, type WebImport } from '@/utils/import/web-import';

interface LoadErrorCardProps {
  screen: WebImport;
  title?: string;
  description?: string;
  onRetry: () => void;
}

/** A page that can't be shown: why that may be, and three ways on. */
export function LoadErrorCard({ screen, title, description, onRetry }: LoadErrorCardProps) {
  const { t } = useLanguage();
  const styles = useStyles();
  return (
    <ScrollView contentContainerStyle={styles.place}>
      <View style={styles.card}>
        <Icon name="warning-outline" size={40} color="danger" />
        <Text variant="heading" role="heading" style={styles.text}>
          {title ?? t('schedule.import.pageLoadError')}
        </Text>
        <Text variant="secondary" style={styles.text}>
          {description || t('schedule.import.pageLoadErrorGeneric')}
        </Text>
        <Text variant="caption" style={styles.text}>
          {t('schedule.import.pageLoadErrorNetworkHint')}
        </Text>
        <View style={styles.buttons}>
          <Button title={t('common.retry')} onPress={onRetry} />
          <Button
            title={t('schedule.import.manualInputUrl')}
            variant="secondary"
            onPress={() => handleUrlInput(screen)}
          />
          <Button title={t('schedule.import.submitAdaptation')} variant="ghost" onPress={openAdaptationRequest} />
        </View>
      </View>
    </ScrollView>
  );
}

const useStyles = makeStyles((theme) => ({
  place: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  card: {
    width: '100%',
    maxWidth: 320,
    padding: 20,
    gap: 8,
    borderRadius: 16,
    alignItems: 'center',
    backgroundColor: theme.card,
  },
  text: { textAlign: 'center' },
  buttons: { alignSelf: 'stretch', gap: 8, marginTop: 12 },
}));
