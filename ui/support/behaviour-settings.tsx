import { useEffect, useState } from 'react';
import { Section, SwitchRow } from '@/ui/controls/form';
import { useLanguage } from '@/ui/providers/language';
import { useStartup } from '@/ui/providers/startup';
import { toastError } from '@/utils/dialogs';
import { isHapticFeedbackEnabled, setHapticFeedbackEnabled } from '@/utils/shell/haptics';
import { createRuns } from '@/utils/shell/runs';

export function HapticSettings() {
  const { t } = useLanguage();
  const [enabled, setEnabled] = useState(true);
  const [changes] = useState(createRuns);

  useEffect(() => {
    void isHapticFeedbackEnabled().then(setEnabled);
  }, []);

  async function change(value: boolean) {
    const latest = changes.start();
    setEnabled(value);
    try {
      await setHapticFeedbackEnabled(value);
    } catch {
      if (!latest.isCurrent()) return;
      setEnabled(!value);
      toastError(t('errors.unknown'));
    }
  }

  return (
    <Section title={t('settings.general')}>
      <SwitchRow
        label={t('settings.hapticFeedback')}
        description={t('settings.hapticFeedbackHint')}
        value={enabled}
        onChange={change}
      />
    </Section>
  );
}

/** On means hidden. */
export function TabSettings() {
  const { t } = useLanguage();
  const { showHomePage, showExplorePage, setShowHomePage, setShowExplorePage } = useStartup();
  return (
    <Section title={t('settings.startup')}>
      <SwitchRow
        label={t('settings.showHomePage')}
        description={t('settings.showHomePageHint')}
        value={!showHomePage}
        onChange={(hidden) => setShowHomePage(!hidden)}
      />
      <SwitchRow
        label={t('settings.showExplorePage')}
        description={t('settings.showExplorePageHint')}
        value={!showExplorePage}
        onChange={(hidden) => setShowExplorePage(!hidden)}
      />
    </Section>
  );
}
