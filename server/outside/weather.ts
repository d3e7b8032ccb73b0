import { Hono } from 'hono';
import { daysBetween } from '@/utils/timetable/weeks';
import type { World } from '../app';
import type { Env } from '../reply';

interface Region {
  code: string;
  names: [zh: string, en: string];
}

const CHINA: Region = { code: 'CN', names: ['中国', 'China'] };
const FRANCE: Region = { code: 'FR', names: ['法国', 'France'] };
const JAPAN: Region = { code: 'JP', names: ['日本', 'Japan'] };
const SPAIN: Region = { code: 'ES', names: ['西班牙', 'Spain'] };
const KOREA: Region = { code: 'KR', names: ['韩国', 'South Korea'] };
const BRITAIN: Region = { code: 'GB', names: ['英国', 'United Kingdom'] };
const AMERICA: Region = { code: 'US', names: ['美国', 'United States'] };

type City = [zh: string, en: string, latitude: number, longitude: number, country: Region, province: [zh: string, en: string], code?: number];

/** The last number keeps a place to one kind of weather, so that each kind can be found. */
const CITIES: City[] = [
  ['成都', 'Chengdu', 30.5728, 104.0668, CHINA, ['四川', 'Sichuan'], 2],
  ['昆明', 'Kunming', 25.0389, 102.7183, CHINA, ['云南', 'Yunnan'], 0],
  ['重庆', 'Chongqing', 29.563, 106.5516, CHINA, ['重庆', 'Chongqing'], 45],
  ['贵阳', 'Guiyang', 26.647, 106.6302, CHINA, ['贵州', 'Guizhou'], 61],
  ['哈尔滨', 'Harbin', 45.8038, 126.535, CHINA, ['黑龙江', 'Heilongjiang'], 73],
  ['广州', 'Guangzhou', 23.1291, 113.2644, CHINA, ['广东', 'Guangdong'], 95],
  ['厦门', 'Xiamen', 24.4798, 118.0894, CHINA, ['福建', 'Fujian'], 80],
  ['北京', 'Beijing', 39.9042, 116.4074, CHINA, ['北京', 'Beijing']],
  ['上海', 'Shanghai', 31.2304, 121.4737, CHINA, ['上海', 'Shanghai']],
  ['天津', 'Tianjin', 39.3434, 117.3616, CHINA, ['天津', 'Tianjin']],
  ['南京', 'Nanjing', 32.0603, 118.7969, CHINA, ['江苏', 'Jiangsu']],
  ['苏州', 'Suzhou', 31.2989, 120.5853, CHINA, ['江苏', 'Jiangsu']],
  ['宿州', 'Suzhou', 33.6361, 116.9789, CHINA, ['安徽', 'Anhui']],
  ['杭州', 'Hangzhou', 30.2741, 120.1551, CHINA, ['浙江', 'Zhejiang']],
  ['合肥', 'Hefei', 31.8206, 117.2272, CHINA, ['安徽', 'Anhui']],
  ['武汉', 'Wuhan', 30.5928, 114.3055, CHINA, ['湖北', 'Hubei']],
  ['长沙', 'Changsha', 28.2282, 112.9388, CHINA, ['湖南', 'Hunan']],
  ['西安', "Xi'an", 34.3416, 108.9398, CHINA, ['陕西', 'Shaanxi']],
  ['兰州', 'Lanzhou', 36.0611, 103.8343, CHINA, ['甘肃', 'Gansu']],
  ['郑州', 'Zhengzhou', 34.7466, 113.6254, CHINA, ['河南', 'Henan']],
  ['济南', 'Jinan', 36.6512, 117.1201, CHINA, ['山东', 'Shandong']],
  ['青岛', 'Qingdao', 36.0671, 120.3826, CHINA, ['山东', 'Shandong']],
  ['沈阳', 'Shenyang', 41.8057, 123.4315, CHINA, ['辽宁', 'Liaoning']],
  ['大连', 'Dalian', 38.914, 121.6147, CHINA, ['辽宁', 'Liaoning']],
  ['深圳', 'Shenzhen', 22.5431, 114.0579, CHINA, ['广东', 'Guangdong']],
  ['台北', 'Taipei', 25.033, 121.5654, CHINA, ['台湾', 'Taiwan']],
  ['香港', 'Hong Kong', 22.3193, 114.1694, CHINA, ['香港', 'Hong Kong']],
  ['巴黎', 'Paris', 48.8566, 2.3522, FRANCE, ['法兰西岛', 'Île-de-France']],
  ['里昂', 'Lyon', 45.764, 4.8357, FRANCE, ['奥弗涅-罗纳-阿尔卑斯', 'Auvergne-Rhône-Alpes']],
  ['马德里', 'Madrid', 40.4168, -3.7038, SPAIN, ['马德里', 'Madrid']],
  ['伦敦', 'London', 51.5074, -0.1278, BRITAIN, ['英格兰', 'England']],
  ['东京', 'Tokyo', 35.6762, 139.6503, JAPAN, ['东京都', 'Tokyo']],
  ['京都', 'Kyoto', 35.0116, 135.7681, JAPAN, ['京都府', 'Kyoto']],
  ['首尔', 'Seoul', 37.5665, 126.978, KOREA, ['首尔', 'Seoul']],
  ['波士顿', 'Boston', 42.3601, -71.0589, AMERICA, ['马萨诸塞', 'Massachusetts']],
  ['巴黎', 'Paris', 33.6609, -95.5555, AMERICA, ['得克萨斯', 'Texas']],
];

/** Which of the names a language reads. */
const nameIn = (language: string | undefined) => (language?.startsWith('zh') ? 0 : 1);

/** The outside service that tells where a network address is at home: always in Chengdu. */
export const ipPlace = () =>
  new Hono<Env>().get('/json', (c) => {
    const [zh, en, latitude, longitude, country] = CITIES[0];
    const city = [zh, en][nameIn(c.req.header('Accept-Language'))];
    return c.json({ loc: `${latitude},${longitude}`, city, country: country.code });
  });

/** The outside service that finds places by name. */
export const places = () =>
  new Hono<Env>().get('/v1/search', (c) => {
    const { name = '', count = '10', language } = c.req.query();
    const word = name.trim().toLowerCase();
    const inLanguage = nameIn(language);
    const results = CITIES.filter((city) => city.slice(0, 2).some((one) => String(one).toLowerCase().startsWith(word)))
      .slice(0, Number(count))
      .map(([zh, en, latitude, longitude, country, province]) => ({
        name: [zh, en][inLanguage],
        latitude,
        longitude,
        country_code: country.code,
        country: country.names[inLanguage],
        admin1: province[inLanguage],
      }));
    return c.json(word && results.length > 0 ? { results } : {});
  });

/** One code for every kind of weather that the app tells apart. */
const KINDS = [0, 2, 45, 61, 80, 95, 3, 51];

/** The outside service for the weather, which depends on the place and the day alone. */
export const weather = ({ now }: World) =>
  new Hono<Env>().get('/v1/forecast', (c) => {
    const [latitude, longitude] = [Number(c.req.query('latitude')), Number(c.req.query('longitude'))];
    const day = daysBetween(new Date(2020, 0, 1), now());
    const known = CITIES.find((city) => city[2] === latitude && city[3] === longitude);
    const chance = Math.abs(Math.round(latitude * 7 + longitude * 3) + day * 5);
    const weatherCode = known?.[6] ?? KINDS[chance % KINDS.length];
    const warmth = weatherCode === 73 ? -8 : 30 - Math.abs(latitude) * 0.4;
    return c.json({ current: { temperature_2m: Number((warmth + (day % 5) - 1.2).toFixed(1)), weather_code: weatherCode } });
  });
