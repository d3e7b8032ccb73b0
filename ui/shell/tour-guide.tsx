import { usePathname } from 'expo-router';
import { createContext, use, useRef, useState, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { stored } from '@/utils/storage/stored';
import type { Frame } from './place-card';
import { Spotlight } from './spotlight';
import { SCHEDULE_IMPORT_TOUR_CONFIG, TOUR_GUIDE_CONFIG, type Tour } from './tours';

interface TourGuide {
  /** Asks for a tour by its event; one that was finished or skipped before doesn't come again. */
  triggerTour: (event: string) => void;
  /** Asks for the current tour again, by the same rules. */
  startTour: () => void;
  /** Ends the running tour for good. */
  stopTour: () => void;
  isActive: boolean;
  /** The element's place in the current tour, from 0. */
  getStepIndex: (elementId: string) => number | undefined;
}

const TourContext = createContext<TourGuide>({
  triggerTour: () => {},
  startTour: () => {},
  stopTour: () => {},
  isActive: false,
  getStepIndex: () => undefined,
});

export const useTourGuideContext = () => use(TourContext);

const TOURS = [TOUR_GUIDE_CONFIG, SCHEDULE_IMPORT_TOUR_CONFIG];

/** The tours known to be over, so that the store is asked once. */
const completed = new Set<string>();

/** The elements on the screen that the current tour can point at. */
const elements = new Map<string, View>();

/** Lets both tours be shown again. */
export async function resetTourCompletion() {
  await Promise.all(TOURS.map(({ id }) => stored.tourCompleted(id).remove()));
  completed.clear();
}

function useTourGuide() {
  const [currentConfig, setCurrentConfig] = useState(TOUR_GUIDE_CONFIG);
  const [isActive, setActive] = useState(false);
  const engaged = useRef<Tour>(undefined);

  async function start(tour: Tour) {
    // Only the page in front asks: its tour takes the place of one that waits for its own page.
    const isOver = () => engaged.current === tour || completed.has(tour.id);
    if (isOver()) return;
    const done = await stored.tourCompleted(tour.id).get().catch(() => null);
    if (done === 'true') completed.add(tour.id);
    // It may have begun while the store was read.
    if (isOver()) return;
    engaged.current = tour;
    setCurrentConfig(tour);
    setActive(true);
  }

  function stop() {
    if (!engaged.current) return;
    completed.add(currentConfig.id);
    engaged.current = undefined;
    setActive(false);
    stored
      .tourCompleted(currentConfig.id)
      .set('true')
      .catch((error) => console.error('[TourGuide] Mark completed failed:', error));
  }

  return { currentConfig, isActive, start, stop };
}

/** Shows the guided tours. Every screen below can mark its elements and ask for a tour. */
export function TourGuideProvider({ children }: { children: ReactNode }) {
  const { currentConfig, isActive: isWanted, start, stop } = useTourGuide();
  // The student may have to sign in first, or has gone on to a page with a tour of its own.
  const isActive = usePathname() === currentConfig.path && isWanted;
  const screen = useRef<View>(null);

  /** Where an element stands on the screen; nothing when it isn't there. */
  async function locate(elementId: string): Promise<Frame | undefined> {
    const element = elements.get(elementId);
    if (!element || !screen.current) return undefined;
    const [target, origin] = await Promise.all([frameOf(element), frameOf(screen.current)]);
    if (!target.width || !target.height) return undefined;
    return { ...target, x: target.x - origin.x, y: target.y - origin.y };
  }

  return (
    <TourContext
      value={{
        triggerTour: (event) => {
          const tour = TOURS.find(({ triggerEvent }) => triggerEvent === event);
          if (tour) void start(tour);
        },
        startTour: () => void start(currentConfig),
        stopTour: stop,
        isActive,
        getStepIndex: (elementId) => {
          const index = currentConfig.steps.findIndex((step) => step.elementId === elementId);
          return index < 0 ? undefined : index;
        },
      }}
    >
      <View ref={screen} style={{ flex: 1 }}>
        {children}
      </View>
      {isActive && <Spotlight steps={currentConfig.steps} locate={locate} onStop={stop} />}
    </TourContext>
  );
}

/** Android measures from below the status bar or from the screen's edge; so two frames are compared. */
const frameOf = (view: View) =>
  new Promise<Frame>((found) =>
    view.measureInWindow((x, y, width, height) => found({ x, y, width, height })),
  );

interface TourElementProps {
  elementId: string;
  children: ReactNode;
  enabled?: boolean;
  /** Stretches across its parent; else it is as large as its child. */
  fill?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Marks what a step of a tour points at. */
export function TourElement({ elementId, children, enabled = true, fill = false, style }: TourElementProps) {
  const { getStepIndex } = useTourGuideContext();
  if (!enabled || getStepIndex(elementId) === undefined) return children;
  return (
    <View
      collapsable={false}
      style={[fill && { flex: 1, alignSelf: 'stretch' }, style]}
      ref={(view) => {
        if (!view) return;
        elements.set(elementId, view);
        return () => {
          if (elements.get(elementId) === view) elements.delete(elementId);
        };
      }}
    >
      {children}
    </View>
  );
}
