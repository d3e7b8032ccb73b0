import { createHash } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod';
import type { EducationalSystem, School } from '@/api/schools';
import { ok, queryOf, Refusal, type Env } from '../reply';

interface SystemEntry extends Omit<EducationalSystem, 'url'> {
  /** Which of the practice school's sites stands at its address. */
  kind: 'script' | 'html' | 'bare';
}

interface SchoolEntry extends Omit<School, 'educational_systems'> {
  systems: SystemEntry[];
}

/** The same id in every run, so that stored accounts keep their school. */
const idOf = (name: string) => createHash('sha256').update(name).digest('hex').slice(0, 24);

const system = (kind: SystemEntry['kind'], name = '教务管理系统', more: Partial<SystemEntry> = {}): SystemEntry => ({
  _id: idOf(`${name} ${kind}`),
  name,
  kind,
  ...more,
});

const school = (name: string, province_name: string, city_name: string, ...systems: SystemEntry[]): SchoolEntry => ({
  _id: idOf(name),
  name,
  province_name,
  city_name,
  systems,
});

/** By which rules the server reads the grades of those schools that have one. */
export const GRADE_RULES = { script: 'a3c1f0de5b7a4c2e9d10f003', html: 'a3c1f0de5b7a4c2e9d10f004' };

/** The practice schools: their timetables can be imported, by a script, by a rule of the server's, or without one. */
export const PRACTICE = {
  script: school('云溪大学', '浙江省', '杭州市', system('script', undefined, { grade_parse_rule_id: GRADE_RULES.script })),
  html: school(
    '青岚师范大学',
    '江苏省',
    '南京市',
    system('html', undefined, { removed_schedule_nodes: [11], grade_parse_rule_id: GRADE_RULES.html }),
  ),
  bare: school('松湖学院', '广东省', '东莞市', system('bare')),
  both: school(
    '珠湾大学',
    '广东省',
    '珠海市',
    system('html', '本科教务系统', { description: '本科生课表', parse_rule_code: 'pearl-bay:proxy' }),
    system('bare', '研究生教务系统', { description: '硕士、博士研究生课表' }),
  ),
};

/** All invented. */
const SCHOOLS: SchoolEntry[] = [
  ...Object.values(PRACTICE),
  school('澄江理工大学', '江苏省', '无锡市'),
  school('雁渡财经大学', '江苏省', '苏州市'),
  school('望潮海洋大学', '浙江省', '舟山市'),
  school('竹里美术学院', '浙江省', '绍兴市'),
  school('东溟科技大学', '上海市', '上海市'),
  school('浦云外国语大学', '上海市', '上海市'),
  school('燕台大学', '北京市', '北京市'),
  school('京西交通学院', '北京市', '北京市'),
  school('津门港口大学', '天津市', '天津市'),
  school('鹭鸣大学', '福建省', '厦门市'),
  school('闽山农林学院', '福建省', '福州市'),
  school('岭岚医科大学', '广东省', '广州市'),
  school('楚泽大学', '湖北省', '武汉市'),
  school('江汉汀工程学院', '湖北省', '荆州市'),
  school('麓风大学', '湖南省', '长沙市'),
  school('沅水师范学院', '湖南省', '常德市'),
  school('锦屏大学', '四川省', '成都市'),
  school('岷江源理工学院', '四川省', '绵阳市'),
  school('山城雾都大学', '重庆市', '重庆市'),
  school('秦原大学', '陕西省', '西安市'),
  school('渭川航空学院', '陕西省', '咸阳市'),
  school('齐海大学', '山东省', '青岛市'),
  school('岱岳工业大学', '山东省', '泰安市'),
  school('黑水林业大学', '黑龙江省', '哈尔滨市'),
  school('滇池畔大学', '云南省', '昆明市'),
  school('祁连草原学院', '甘肃省', '张掖市'),
  school('Nordhaven University', 'Nordhaven', 'Port Alder'),
  school('Université de Valbrume', 'Valbrume', 'Saint-Orlan'),
  school('Universidad de Río Sereno', 'Río Sereno', 'Puerto Lucía'),
  school('霧ヶ浜大学', '霧ヶ浜県', '霧ヶ浜市'),
  school('한빛누리대학교', '한빛누리도', '누리시'),
];

export const schoolByName = (name: string) => SCHOOLS.find((one) => one.name === name);
export const schoolById = (id: string) => SCHOOLS.find(({ _id }) => _id === id);

const recordOf = ({ systems, ...entry }: SchoolEntry, origin: string): School => ({
  ...entry,
  educational_systems: systems.map(({ kind, ...rest }) => ({ ...rest, url: `${origin}/practice-school/${kind}/login` })),
});

const search = z.object({
  current: z.coerce.number().int().min(1).default(1),
  pageSize: z.coerce.number().int().min(1).max(100).default(50),
  name: z.string().trim().toLowerCase().default(''),
});

export const schools = () =>
  new Hono<Env>()
    .get('/', (c) => {
      const { current, pageSize, name } = queryOf(c, search);
      const found = SCHOOLS.filter((one) => one.name.toLowerCase().includes(name));
      const page = found.slice((current - 1) * pageSize, current * pageSize);
      const { origin } = new URL(c.req.url);
      return ok(c, page.map((one) => recordOf(one, origin)), { total: found.length, current, pageSize });
    })
    .get('/:id', (c) => {
      const found = schoolById(c.req.param('id'));
      if (!found) throw new Refusal(404, '学校不存在');
      return ok(c, recordOf(found, new URL(c.req.url).origin));
    });
