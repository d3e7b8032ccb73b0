import { newAccount } from './login';
import { PRACTICE, schoolByName } from './schools';
import type { Account, Data } from './store';
import { termAround } from './term';

interface Person {
  nickname: string;
  school: string;
  department?: string;
  /** Year of study; 1 began this school year. */
  year?: number;
  introduction?: string;
}

/** Everybody whom a fresh server knows. They sign in as lin@example.edu and so on. */
const PEOPLE = {
  /** Has everything. */
  lin: {
    nickname: '林晓',
    school: PRACTICE.script.name,
    department: '计算机学院',
    year: 1,
    introduction: '计算机大一，羽毛球社',
  },
  /** Has just signed up: no name, no school, nothing of her own. */
  noor: null,
  /** Has an empty timetable and nothing else. */
  emil: { nickname: 'Emil', school: 'Nordhaven University' },
  claire: { nickname: 'Claire', school: 'Université de Valbrume' },
} satisfies Record<string, Person | null>;

export type People = Record<keyof typeof PEOPLE, Account>;

/** The invented students by their first names. Those whom the data don't know yet are added. */
export const addPeople = (data: Data, today: Date) =>
  Object.fromEntries(
    Object.entries(PEOPLE).map(([name, person]) => [name, addPerson(data, today, name, person)]),
  ) as People;

export function addPerson(data: Data, today: Date, name: string, person: Person | null): Account {
  const email = `${name}@example.edu`;
  const known = data.accounts.find((one) => one.email === email);
  if (known) return known;

  const account = newAccount(email);
  data.accounts.push(account);
  if (!person) return account;
  const { school, year, ...fields } = person;
  return Object.assign(account, fields, {
    school_id: schoolByName(school)?._id ?? '',
    school_name: school,
    enrollment_year: year ? Number(termAround(today).schoolYear.slice(0, 4)) + 1 - year : null,
    profile_completed: true,
  });
}
