import { Link } from 'expo-router';
import { useLanguage } from '@/ui/providers/language';
import { ThemedText, ThemedView } from '@/ui/shell/themed';

export default function ModalScreen() {
  const { t } = useLanguage();
  return (
    <ThemedView style={{ flex: 1, alignItems: 'center', justifyContent: 'center', padding: 20 }}>
      <ThemedText type="title" role="heading">
        {t('common.info')}
      </ThemedText>
      <Link href="/" dismissTo style={{ marginTop: 16, paddingVertical: 8 }}>
        <ThemedText type="link">{t('notFound.home')}</ThemedText>
      </Link>
    </ThemedView>
  );
}
