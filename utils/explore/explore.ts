import { exploreConfigApi, type ExploreConfig } from '@/api/explore';
import { schoolsApi, type School } from '@/api/schools';
import { PATIENCE } from '@/utils/http/config';
import { withoutGaps } from '@/utils/http/reply';
import { noReply } from '@/utils/http/request-error';
import { saved } from '@/utils/http/saved';
import { tokenManager } from '@/utils/http/session';
import { createRuns } from '@/utils/shell/runs';
import { createStore } from '@/utils/shell/store';
import { tellFailure } from '@/utils/shell/tell-failure';
import { stored } from '@/utils/storage/stored';
import { getReferencedId } from '@/utils/timetable/rows';
import { FIRST_FAVORITES, readExploreConfig, readFavorites, toggled } from './tools';

interface Explore {
  config: ExploreConfig;
  /** False until there is a configuration, the phone's own copy or the server's. */
  loaded: boolean;
  /** The server couldn't be asked, and the phone has no copy. */
  failed: boolean;
  /** Ids of tools, the newest first. */
  favorites: string[];
  /** Empty for a guest and for a student without a school. */
  schoolId: string;
  /** As the server last described it; it may still be that of an earlier student. */
  school: School | null;
  /** Whether the tip that the tab can be hidden was closed; nothing until the phone has been asked. */
  isTipClosed?: boolean;
}

/** What the Efficiency tab shows. It outlives the screen, so that the next one shows it at once. */
export const explore = createStore<Explore>({
  config: { version: 1, categories: [], items: [] },
  loaded: false,
  failed: false,
  favorites: [],
  schoolId: '',
  school: null,
});

let ownCopies: Promise<void> | undefined;

/** Reads what the phone keeps. Called before the tab is opened, so that its first frame shows the tools. */
export const loadStoredExplore = () => (ownCopies ??= readStored());

async function readStored() {
  const [copy, school, tip, favorites] = await Promise.all([
    stored.exploreConfig.get().catch(() => null),
    stored.exploreSchool.get().catch(() => null),
    stored.exploreHideTipDismissed.get().catch(() => null),
    loadFavorites(),
    loadSchoolId(),
  ]);
  // The server's may have come first.
  explore.set({ favorites, school: explore.get().school ?? withoutGaps(school), isTipClosed: tip === '1' });
  const config = readExploreConfig(copy);
  if (!explore.get().loaded && config) explore.set({ config, loaded: true });
}

async function loadFavorites(): Promise<string[]> {
  try {
    const text = await stored.exploreFavorites.get();
    const favorites = readFavorites(text === null ? null : JSON.parse(text));
    if (favorites) return favorites;
  } catch {
    // What can't be read stays as it is, until the student chooses anew.
    return [];
  }
  keepFavorites(FIRST_FAVORITES);
  return FIRST_FAVORITES;
}

const keepFavorites = (favorites: readonly string[]) =>
  void stored.exploreFavorites.set(JSON.stringify(favorites)).catch(() => {});

/** Whoever has signed out has no school. */
export async function loadSchoolId() {
  try {
    const user = await stored.userInfo.get();
    explore.set({ schoolId: getReferencedId(user?.school_id) });
  } catch (error) {
    console.warn("The student's record could not be read:", error);
  }
}

let schoolAnswer: Promise<void> | undefined;

/** Asks for the systems of the student's school. The last known ones stay when there is no answer. */
export const loadSchool = () => (schoolAnswer = askForSchool());

async function askForSchool() {
  const { schoolId } = explore.get();
  if (!schoolId || !(await tokenManager.getToken())) return;
  const reply = await schoolsApi.get(schoolId).catch(() => undefined);
  if (!reply?.success || !reply.data || explore.get().schoolId !== schoolId) return;
  const school = { ...reply.data, _id: schoolId };
  explore.set({ school });
  void stored.exploreSchool.set(school).catch(() => {});
}

const runs = createRuns();

/** So long the first tools wait for the school. */
const SCHOOL_PATIENCE = 1500;

/** Asks the server; what is known stays on the screen meanwhile, and after a failure, which is told who has asked for it. */
export async function loadExploreConfig({ isAsked = false } = {}) {
  const run = runs.start();
  explore.set({ failed: false });
  // Whoever waits for the first tools is offered another try; a late answer still counts.
  const patience = setTimeout(() => run.isCurrent() && explore.set({ failed: !explore.get().loaded }), PATIENCE);
  await loadStoredExplore();
  let failure: unknown;
  const reply = await saved(exploreConfigApi.getExploreConfig()).catch((error) => void (failure = error));
  clearTimeout(patience);
  // On the first visit the school's own system comes together with the tools, not to push them down a moment later.
  if (!explore.get().loaded) await Promise.race([schoolAnswer, new Promise((resolve) => setTimeout(resolve, SCHOOL_PATIENCE))]);
  if (!run.isCurrent()) return;
  const config = reply && readExploreConfig(reply.data);
  if (!config) {
    const { loaded } = explore.get();
    if (isAsked && loaded) tellFailure(failure ?? noReply());
    return explore.set({ failed: !loaded });
  }

  explore.set({ config, loaded: true });
  void stored.exploreConfig.set(config).catch(() => {});
  // Nobody takes all tools away: a list without any is a fault of the server's, which costs no stars.
  if (!config.items.length) return;
  const { favorites } = explore.get();
  // One that is only hidden, as the grades until the school has answered, stays a favourite.
  const left = favorites.filter((id) => config.items.some((item) => item.id === id));
  if (left.length < favorites.length) changeFavorites(left);
}

function changeFavorites(favorites: string[]) {
  explore.set({ favorites });
  keepFavorites(favorites);
}

export function closeTip() {
  explore.set({ isTipClosed: true });
  stored.exploreHideTipDismissed.set('1').catch(() => {});
}

export const toggleFavorite = (itemId: string) => changeFavorites(toggled(explore.get().favorites, itemId));
