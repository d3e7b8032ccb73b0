import { useWindowDimensions } from 'react-native';
import { BrowserTool, BrowserToolbar } from '@/ui/browser/browser-toolbar';
import { useLanguage } from '@/ui/providers/language';
import { TourElement } from '@/ui/shell/tour-guide';
import { handleUrlInput } from '@/utils/import/school';
import type { WebImport } from '@/utils/import/web-import';
import { useStoreValue } from '@/utils/shell/store';

/** A browser's toolbar, with a tool for students who know their school's address better than the app. */
export function ImportToolbar({ screen }: { screen: WebImport }) {
  const { t } = useLanguage();
  const isCompact = useWindowDimensions().width < 500;
  const hasPage = useStoreValue(screen.state, ({ place }) => place.at === 'page');
  return (
    <BrowserToolbar browser={screen} hasPage={hasPage}>
      <TourElement elementId="schedule_import_url" fill>
        <BrowserTool
          label={t('schedule.import.enterUrl')}
          icon="link"
          text={isCompact ? undefined : t('schedule.import.enterUrl')}
          onPress={() => handleUrlInput(screen)}
        />
      </TourElement>
    </BrowserToolbar>
  );
}
