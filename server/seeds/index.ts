import { PRACTICE } from '../api/schools';
import { addPeople, addPerson, type People } from '../people';
import type { Account, Data } from '../store';
import { seedBindings } from './bindings';
import { seedCommunity } from './community';
import { seedDocuments } from './documents';
import { seedGrades } from './grades';
import { seedNotifications } from './notifications';
import { seedPartner } from './partner';
import { seedSupport } from './support';
import { seedThemes } from './themes';
import { seedTimetables } from './timetables';

/** What an area's seed works with. */
export interface Seeding {
  data: Data;
  /** All terms lie around it. */
  today: Date;
  people: People;
  /** The student whose app is measured. There is one only for the benchmark. */
  bench?: Account;
}

/**
 * Each area adds its first data for the students, in a file of its own in this folder. An older data file gets those of
 * the areas that it doesn't know yet.
 */
const AREAS = {
  notifications: seedNotifications,
  timetables: seedTimetables,
  bindings: seedBindings,
  grades: seedGrades,
  community: seedCommunity,
  documents: seedDocuments,
  partner: seedPartner,
  themes: seedThemes,
  support: seedSupport,
} satisfies Record<string, (seeding: Seeding) => void>;

export const SEEDS = ['students', 'benchmark'] as const;

export function seed(data: Data, today: Date, kind: (typeof SEEDS)[number]) {
  const people = addPeople(data, today);
  const bench =
    kind === 'benchmark' ? addPerson(data, today, 'bench', { nickname: 'Bench', school: PRACTICE.script.name }) : undefined;
  for (const [area, addTo] of Object.entries(AREAS)) {
    if (data.seeded.includes(area)) continue;
    addTo({ data, today, people, bench });
    data.seeded.push(area);
  }
}
