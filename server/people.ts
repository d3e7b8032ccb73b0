import { join } from 'node:path';
import { PRACTICE, schoolByName } from './api/schools';
import { pictureFiles } from './pages/picture-files';
import { areaData, newAccount, type Account, type Data } from './store';
import { termAround } from './term';

interface Person {
  nickname: string;
  /** One of the app's drawn avatars. */
  face?: string;
  school?: string;
  department?: string;
  /** Year of study; 1 began this school year. */
  year?: number;
  introduction?: string;
}

const { script, html, bare, both } = PRACTICE;

/** Everybody whom a fresh server knows, all invented. They sign in as lin@example.edu and so on. */
const PEOPLE = {
  /** Has everything. */
  lin: { nickname: '林晓', face: 'OSLO-14', school: script.name, department: '计算机学院', year: 1, introduction: '计算机大一，羽毛球社' },
  /** Has just signed up: no name, no school, nothing of her own. */
  noor: {},
  /** Has an empty timetable and nothing else. */
  emil: { nickname: 'Emil', face: 'OSLO-4', school: 'Nordhaven University' },
  claire: { nickname: 'Claire', face: 'Afterclap-9', school: 'Université de Valbrume', department: 'Droit', year: 2 },
  /** Has the grades of three years. */
  mei: { nickname: '梅朵', face: 'Upstream-7', school: script.name, department: '计算机学院', year: 3, introduction: '写代码，也写信' },

  // Lin's university
  jiang: { nickname: '江远', face: 'OSLO-1', school: script.name, department: '软件学院', year: 3, introduction: '图书馆三楼靠窗常驻' },
  zhou: { nickname: '周可', face: 'No Comments-3', school: script.name, department: '数学学院', year: 2, introduction: '笔记比我本人工整' },
  he: { nickname: '何必', face: 'No gravity-3', school: script.name, department: '物理学院', year: 2, introduction: '天文社，阴天也出摊' },
  xu: { nickname: '许愿', face: 'Funny Bunny-4', school: script.name, department: '外国语学院', year: 3, introduction: '六级过了，口语还在路上' },
  deng: { nickname: '灯灯', face: 'Upstream-14', school: script.name, department: '艺术学院', year: 1, introduction: '拍照，也修台灯' },

  // The other schools with a timetable to import
  su: { nickname: '苏念', face: 'OSLO-3', school: html.name, department: '心理学院', year: 2, introduction: '周末在江边骑车' },
  fan: { nickname: '范小西', face: 'No comments 8', school: html.name, department: '文学院', year: 3, introduction: '读书会每周四晚上' },
  tang: { nickname: '唐果', face: 'Juicy', school: bare.name, department: '设计学院', year: 1, introduction: '海报可以找我' },
  qiao: { nickname: '乔木', face: 'Upstream-4', school: both.name, department: '海洋学院', year: 4, introduction: '考研中，请监督' },

  // Elsewhere
  /** Lin's namesake. */
  xiao: { nickname: '林晓', face: 'Afterclap-2', school: '燕台大学', department: '法学院', year: 2, introduction: '辩论队，不抬杠' },
  lu: { nickname: '陆一舟', face: 'Cranks-1', school: '东溟科技大学', department: '电子工程学院', year: 2, introduction: '焊过的比买的多' },
  wen: { nickname: '温知', face: 'Teamwork-6', school: '浦云外国语大学', department: '法语系', year: 3 },
  jin: { nickname: '金橙', face: 'Guacamole-1', school: '楚泽大学', department: '经济学院', year: 2, introduction: '桌游三缺一请喊我' },
  /** Never chose a school. */
  mumu: { nickname: '木木', face: 'No comments 5', introduction: '慢慢来' },
  freja: { nickname: 'Freja', face: 'OSLO-8', school: 'Nordhaven University', department: 'Physics', year: 1, introduction: 'Cold water, warm coffee' },
  hugo: { nickname: 'Hugo', face: 'Teamwork-2', school: 'Université de Valbrume', department: 'Histoire', year: 3, introduction: 'Escalade et vieux livres' },
  sofia: { nickname: 'Sofía', face: 'Afterclap-6', school: 'Universidad de Río Sereno', department: 'Medicina', year: 2 },
  hana: { nickname: 'はな', face: 'Upstream-9', school: '霧ヶ浜大学', department: '建築学科', year: 2, introduction: '模型づくりが好き' },
  minjun: { nickname: '민준', face: 'No comments 9', school: '한빛누리대학교', department: '컴퓨터공학과', year: 1 },
} satisfies Record<string, Partial<Person>>;

const kept = areaData('people', { ids: {} as Record<string, string> });

export type People = Record<keyof typeof PEOPLE, Account>;

/** All of them by their short names. Those whom the data don't know yet are added. */
export const addPeople = (data: Data, today: Date) =>
  Object.fromEntries(
    Object.entries(PEOPLE).map(([name, person]) => [name, addPerson(data, today, name, person)]),
  ) as People;

export function addPerson(data: Data, today: Date, name: string, person: Partial<Person>): Account {
  const email = `${name}@example.edu`;
  const { ids } = kept(data);
  // A student may have another address by now, or none.
  const known = data.accounts.find((one) => one._id === ids[name] || one.email === email);
  if (known) {
    ids[name] = known._id;
    return known;
  }

  const { face, school = '', year, ...fields } = person;
  const account = {
    ...newAccount(email),
    ...fields,
    avatar: face ? `/faces/${encodeURIComponent(face)}.png` : '',
    school_id: schoolByName(school)?._id ?? '',
    school_name: school,
    enrollment_year: year ? Number(termAround(today).schoolYear.slice(0, 4)) + 1 - year : null,
    profile_completed: Boolean(person.nickname),
  };
  data.accounts.push(account);
  ids[name] = account._id;
  return account;
}

/** The short name by which others know a student. It tells nothing of their address. */
export function handleOf(data: Data, { _id }: Account): string {
  const [name = `u${_id.slice(-6)}`] = Object.entries(kept(data).ids).find(([, id]) => id === _id) ?? [];
  return `@${name}`;
}

export const faces = () => pictureFiles(join(__dirname, '..', 'assets', 'images', 'Userpics'), 'png');
