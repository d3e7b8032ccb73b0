import { ErrorBoundary, type ErrorBoundaryProps } from 'expo-router';
import { Empty } from '@/ui/controls/empty';
import { useLanguage } from '@/ui/providers/language';

/** Stands in place of a screen that broke. */
export function ScreenErrorScreen({ retry }: ErrorBoundaryProps) {
  const { t } = useLanguage();
  return (
    <Empty
      icon="alert-circle-outline"
      text={t('errors.unknown')}
      action={{ title: t('common.retry'), onPress: () => void retry() }}
    />
  );
}

/** The last resort when the shell itself breaks: it may use nothing of the shell. */
export function RootErrorScreen(props: ErrorBoundaryProps) {
  return <ErrorBoundary {...props} />;
}
