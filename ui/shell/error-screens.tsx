import { ErrorBoundary, useSegments, type ErrorBoundaryProps } from 'expo-router';
import { useEffect, useLayoutEffect } from 'react';
import { HintCard } from '@/ui/controls/hint-card';
import { AndroidTabBlurTarget, type TabName } from '@/ui/controls/tab-bar';
import { useLanguage } from '@/ui/providers/language';
import { removeStartPicture } from '@/ui/providers/page-look';
import { hasPrivacyConsentAsync } from '@/utils/shell/consent';
import { captureException, initSentry } from '@/utils/shell/crash-reports';

/** Stands in place of a screen that broke; the way back and the other tabs still work. */
export function ScreenErrorScreen({ error, retry }: ErrorBoundaryProps) {
  const { t } = useLanguage();
  const [group, tab = 'index'] = useSegments() as string[];
  useReport(error);

  const notice = (
    <HintCard
      picture="offline"
      text={t('common.operationFailed')}
      action={{ title: t('common.retry'), onPress: () => void retry() }}
    />
  );
  if (group !== '(tabs)') return notice;
  return <AndroidTabBlurTarget currentRoute={tab as TabName}>{notice}</AndroidTabBlurTarget>;
}

/** The last resort, when the shell itself broke: it uses nothing of the shell. */
export function RootErrorScreen(props: ErrorBoundaryProps) {
  useLayoutEffect(() => void removeStartPicture(), []);
  useReport(props.error);
  return <ErrorBoundary {...props} />;
}

const reported = new WeakSet<Error>();

/** Reports an error once, however often it is shown, and never before the student has agreed. */
function useReport(error: Error & { componentStack?: string }) {
  useEffect(() => {
    void (async () => {
      if (!(await hasPrivacyConsentAsync()) || !(await initSentry()) || reported.has(error)) return;
      reported.add(error);
      await captureException(error, {
        tags: { source: 'route-error-boundary' },
        extra: { componentStack: error.componentStack },
      });
    })();
  }, [error]);
}
