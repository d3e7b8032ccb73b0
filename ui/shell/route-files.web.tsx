/// <reference types="expo/types/metro-require" />
import { useNavigation } from 'expo-router';
import { useLayoutEffect, useState, type ComponentType } from 'react';
import { translate } from '@/i18n/lookup';
import { Screen, type ScreenLoad } from '@/ui/controls/screen';
import { AndroidTabBlurTarget, type TabName } from '@/ui/controls/tab-bar';
import { scheduleIdleTask } from '@/utils/shell/idle';
import { renewIfOutdated } from '@/utils/shell/newest-version';
import { useLoad } from '@/utils/shell/use-load';
import './code-files.web';

type RouteComponent = ComponentType<Record<string, unknown>>;

/** The router reads the settings of layouts before it draws anything. */
const layouts = require.context('../../routes', true, /_layout\.tsx$/);
/** The code of a screen is fetched when it first opens, so that the first visit doesn't grow with the app. */
const screens = require.context('../../routes', true, /^(?!.*_layout\.tsx$).*\.tsx$/, 'lazy');

const fetched = new Map<string, RouteComponent>();

async function fetchScreen(file: string): Promise<RouteComponent> {
  const { default: screen } = await screens<Promise<{ default: RouteComponent }>>(file);
  fetched.set(file, screen);
  return screen;
}

/** For somebody who waits for it: nobody else's page may be loaded anew while they write. */
async function openScreen(file: string): Promise<RouteComponent> {
  try {
    return await fetchScreen(file);
  } catch (error) {
    console.warn(`The code of ${file} could not be fetched:`, error);
    await renewIfOutdated();
    throw new Error(translate('common.networkUnavailable'));
  }
}

/** A screen; until its code is there, what it waits for. */
function screenOf(file: string): RouteComponent {
  const tab = /^\.\/\(tabs\)\/(\w+)/.exec(file)?.[1] as TabName | undefined;

  function Waiting(props: Record<string, unknown>) {
    const load = useLoad(() => openScreen(file));
    if (load.data) return <load.data {...props} />;
    return tab ? (
      <AndroidTabBlurTarget currentRoute={tab}>
        <Screen soft state={load} />
      </AndroidTabBlurTarget>
    ) : (
      <SoftScreen state={load} />
    );
  }

  return function FetchedScreen(props) {
    const [Known] = useState(() => fetched.get(file));
    return Known ? <Known {...props} /> : <Waiting {...props} />;
  };
}

/** Looks like most pages from its first frame on; the page itself then says what its header is like. */
function SoftScreen({ state }: { state: ScreenLoad }) {
  const navigation = useNavigation();
  useLayoutEffect(() => {
    navigation.setOptions({ headerTransparent: true, headerStyle: { backgroundColor: 'transparent' } });
    return () => navigation.setOptions({ headerTransparent: undefined, headerStyle: undefined });
  }, [navigation]);
  return <Screen soft state={state} />;
}

const isLayout = (file: string) => file.endsWith('_layout.tsx');

/** What the router takes for the files of `routes/`. */
export const ctx = Object.assign(
  (file: string) => (isLayout(file) ? layouts(file) : { default: screenOf(file) }),
  { keys: () => [...layouts.keys(), ...screens.keys()], resolve: layouts.resolve, id: layouts.id },
);

const addressOf = (file: string) => file.replace(/^\.|\/\(tabs\)|\.tsx$/g, '').replace(/\/index$/, '/');

// The screen that was asked for comes while the app still starts.
const first = screens.keys().find((file) => addressOf(file) === location.pathname);
if (first) void fetchScreen(first).catch(() => {});

/** So long the student lets everything rest before code is run that isn't needed yet. */
const REST = 1000;
let touchedAt = 0;
let isFingerDown = false;
for (const type of ['touchstart', 'touchend', 'touchcancel', 'scroll', 'click', 'keydown']) {
  const note = (event: Event & { touches?: TouchList }) => {
    touchedAt = performance.now();
    if (event.touches) isFingerDown = event.touches.length > 0;
  };
  addEventListener(type, note, { capture: true, passive: true });
}

/**
 * The tabs open without a network, too. To the others a student comes with what this window alone holds, a text to send once
 * they have signed in again or a timetable that was just read: a newer version, which loads the page anew, would lose it.
 */
const AT_HAND = /^\.\/(\(tabs\)\/|(login|schedule-import-preview)\.)/;

// To run a screen's code takes longer than a frame, which nobody may feel in a swipe.
addEventListener('load', async () => {
  for (const file of screens.keys()) {
    if (!AT_HAND.test(file) || fetched.has(file)) continue;
    do await new Promise((next) => setTimeout(next, REST));
    while (isFingerDown || performance.now() - touchedAt < REST);
    await new Promise<void>((next) => scheduleIdleTask(next));
    await fetchScreen(file).catch(() => {});
  }
});
