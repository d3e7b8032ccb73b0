import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import type { Slot } from '@/utils/storage/slot';
import { stored } from '@/utils/storage/stored';

interface StartupSettings {
  showHomePage: boolean;
  showExplorePage: boolean;
  setShowHomePage: (shown: boolean) => Promise<void>;
  setShowExplorePage: (shown: boolean) => Promise<void>;
  /** False until the stored choices are known; both tabs count as shown till then. */
  isReady: boolean;
}

const StartupContext = createContext<StartupSettings | null>(null);

/** Which of the optional tabs are shown. Draws its children at once. */
export function StartupProvider({ children }: { children: ReactNode }) {
  const [showHomePage, showHome] = useState(true);
  const [showExplorePage, showExplore] = useState(true);
  const [isReady, setReady] = useState(false);

  useEffect(() => {
    Promise.all([stored.showHomePage.get(), stored.showExplorePage.get()])
      .then(([home, explore]) => {
        showHome(home === null || home === 'true');
        showExplore(explore === null || explore === 'true');
      })
      .catch((error) => console.warn('The startup settings could not be read:', error))
      .finally(() => setReady(true));
  }, []);

  const setter = (show: (shown: boolean) => void, slot: Slot<string>) => async (shown: boolean) => {
    show(shown);
    try {
      await slot.set(String(shown));
    } catch (error) {
      console.warn('A startup setting could not be stored:', error);
    }
  };

  return (
    <StartupContext
      value={{
        showHomePage,
        showExplorePage,
        setShowHomePage: setter(showHome, stored.showHomePage),
        setShowExplorePage: setter(showExplore, stored.showExplorePage),
        isReady,
      }}
    >
      {children}
    </StartupContext>
  );
}

export function useStartup(): StartupSettings {
  const startup = use(StartupContext);
  if (!startup) throw new Error('useStartup must be used within a StartupProvider');
  return startup;
}
