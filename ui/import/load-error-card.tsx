import { PageErrorCard } from '@/ui/browser/page-error-card';
import { Button } from '@/ui/controls/button';
import { useLanguage } from '@/ui/providers/language';
import { handleUrlInput } from '@/utils/import/school';
import { openAdaptationRequest, type WebImport } from '@/utils/import/web-import';

interface LoadErrorCardProps {
  screen: WebImport;
  title?: string;
  description?: string;
  /** Another address helps more than another try: many schools have one for students who are away. */
  prefersAddress?: boolean;
  onRetry: () => void;
}

/** A page that can't be shown: why that may be, and three ways on. */
export function LoadErrorCard({ screen, title, description, prefersAddress, onRetry }: LoadErrorCardProps) {
  const { t } = useLanguage();
  return (
    <PageErrorCard
      title={title ?? t('schedule.import.pageLoadError')}
      description={description || t('schedule.import.pageLoadErrorGeneric')}
      hint={t('schedule.import.pageLoadErrorNetworkHint')}
    >
      <Button title={t('common.retry')} variant={prefersAddress ? 'secondary' : 'primary'} onPress={onRetry} />
      <Button
        title={t('schedule.import.manualInputUrl')}
        variant={prefersAddress ? 'primary' : 'secondary'}
        onPress={() => handleUrlInput(screen)}
      />
      <Button title={t('schedule.import.submitAdaptation')} variant="ghost" onPress={openAdaptationRequest} />
    </PageErrorCard>
  );
}
