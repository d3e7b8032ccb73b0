import type { ThemeConfig } from '@/api/themes';
import { DEFAULT_SCHEDULE_DISPLAY_SETTINGS } from '@/utils/timetable/display-settings';
import { addTheme } from '../api/themes';
import type { Seeding } from './index';

const LANGUAGES = ['zh-CN', 'zh-TW', 'en-US', 'ja-JP', 'ko-KR', 'fr-FR', 'es-ES'];

/** A text in each of these languages. */
type Words = [string, string, string, string, string, string, string];

interface Skin {
  name: Words;
  description: Words;
  tags: Words[];
  author: string;
  downloads: number;
  config: ThemeConfig;
  previewImages?: string[];
}

const DARK_TEXTS = { courseTextColor: '#303133', headerTextColor: '#303133' };
const WHITE_TEXTS = { courseTextColor: '#ffffff', headerTextColor: '#ffffff' };

const GRADIENT: Words = ['渐变', '漸層', 'Gradient', 'グラデーション', '그라데이션', 'Dégradé', 'Degradado'];
const LIGHT: Words = ['浅色', '淺色', 'Light', 'ライト', '밝은 색', 'Clair', 'Claro'];
const DARK: Words = ['深色', '深色', 'Dark', 'ダーク', '어두운 색', 'Sombre', 'Oscuro'];
const PLAIN: Words = ['简约', '簡約', 'Minimal', 'シンプル', '심플', 'Sobre', 'Minimalista'];
const NIGHT: Words = ['夜晚', '夜晚', 'Night', '夜', '밤', 'Nuit', 'Noche'];

/** A drawn picture, and the timetable photographed with it. */
const drawn = (name: string, more: ThemeConfig) => ({
  config: {
    tableBackgroundType: 'image' as const,
    tableBackgroundImage: `/pictures/skins/${name}.webp`,
    tableBackgroundVideo: '',
    // Until the picture has come.
    gradientPreset: 'default' as const,
    courseItemBorderRadius: 8,
    ...more,
  },
  previewImages: [`/pictures/skins/${name}-week.webp`, `/pictures/skins/${name}-evening.webp`],
});

export const SKINS: Skin[] = [
  {
    name: ['晨雾群山', '晨霧群山', 'Misty Mountains', '朝霧の山なみ', '안개 낀 산', 'Montagnes dans la brume', 'Montañas en la niebla'],
    description: [
      '清晨的山谷，薄雾还没散。浅色的课程格，白天晚上都看得清楚。',
      '清晨的山谷，薄霧還沒散。淺色的課程格，白天晚上都看得清楚。',
      'A valley in the early morning. Pale cards that read well by day and by night.',
      '霧の残る朝の谷。淡い色のマスは昼も夜も読みやすい。',
      '이른 아침의 골짜기. 옅은 색 칸이라 낮에도 밤에도 잘 보여요.',
      'Une vallée au petit matin. Des cases pâles, lisibles de jour comme de nuit.',
      'Un valle al amanecer. Casillas claras que se leen bien de día y de noche.',
    ],
    tags: [['山', '山', 'Mountains', '山', '산', 'Montagne', 'Montaña'], ['清晨', '清晨', 'Morning', '朝', '아침', 'Matin', 'Mañana'], LIGHT],
    author: '沈若溪',
    downloads: 1284,
    ...drawn('mist', { tableBackgroundColor: '#e4e8eb', ...DARK_TEXTS, courseItemAlpha: 0.88 }),
  },
  {
    name: ['纸船', '紙船', 'Paper Boats', '紙の舟', '종이배', 'Bateaux de papier', 'Barcos de papel'],
    description: [
      '一周一周，慢慢漂过去。',
      '一週一週，慢慢漂過去。',
      'Week after week, drifting along.',
      '一週ずつ、ゆっくり流れていく。',
      '한 주 한 주, 천천히 흘러가요.',
      'Semaine après semaine, au fil de l’eau.',
      'Semana tras semana, a la deriva.',
    ],
    tags: [['海', '海', 'Sea', '海', '바다', 'Mer', 'Mar'], LIGHT],
    author: '纪小满',
    downloads: 976,
    ...drawn('boats', { tableBackgroundColor: '#f1e4d9', ...DARK_TEXTS, courseItemAlpha: 0.92, courseItemBorderRadius: 14 }),
  },
  {
    name: ['城市夜灯', '城市夜燈', 'City Lights', '街の灯り', '도시의 불빛', 'Lumières de la ville', 'Luces de la ciudad'],
    description: [
      '深夜自习回来的路上。',
      '深夜自習回來的路上。',
      'On the way back from a late study session.',
      '夜ふけの自習の帰り道。',
      '늦은 밤 공부를 마치고 돌아오는 길.',
      'Le retour d’une longue soirée de révisions.',
      'De vuelta tras una noche de estudio.',
    ],
    tags: [['城市', '城市', 'City', '街', '도시', 'Ville', 'Ciudad'], NIGHT, DARK],
    author: 'Noah Lindqvist',
    downloads: 2310,
    ...drawn('city', { tableBackgroundColor: '#1c2244', ...WHITE_TEXTS, gradientPreset: 'deep-blue', courseItemAlpha: 0.42 }),
  },
  {
    name: ['黑板', '黑板', 'Blackboard', '黒板', '칠판', 'Tableau noir', 'Pizarra'],
    description: [
      '粉笔字一样的白色课表。',
      '粉筆字一樣的白色課表。',
      'A timetable as if written in chalk.',
      'チョークで書いたような時間割。',
      '분필로 쓴 듯한 하얀 시간표.',
      'Un emploi du temps comme écrit à la craie.',
      'Un horario como escrito con tiza.',
    ],
    tags: [PLAIN, DARK],
    author: '顾野',
    downloads: 745,
    config: { tableBackgroundType: 'color', tableBackgroundColor: '#1f4037', ...WHITE_TEXTS, courseItemAlpha: 0.3, courseItemBorderRadius: 8 },
  },
  {
    name: ['薄荷', '薄荷', 'Mint', 'ミント', '민트', 'Menthe', 'Menta'],
    description: [
      '清清爽爽的绿色。',
      '清清爽爽的綠色。',
      'A fresh, quiet green.',
      'すっきりしたやさしい緑。',
      '산뜻하고 차분한 초록.',
      'Un vert frais et calme.',
      'Un verde fresco y tranquilo.',
    ],
    tags: [GRADIENT, LIGHT],
    author: 'Camille Aubrac',
    downloads: 512,
    config: { tableBackgroundType: 'gradient', gradientPreset: 'mint', courseTextColor: '#1b5e3f', courseItemAlpha: 0.85, courseItemBorderRadius: 12 },
  },
  {
    name: ['深海', '深海', 'Deep Sea', '深い海', '깊은 바다', 'Grand large', 'Mar profundo'],
    description: [
      '蓝得很深，字很清楚。',
      '藍得很深，字很清楚。',
      'Deep blue, with white texts.',
      '深い青に白い文字。',
      '짙은 파랑에 하얀 글자.',
      'Un bleu profond et des textes blancs.',
      'Azul profundo con letras blancas.',
    ],
    tags: [GRADIENT, DARK],
    author: '이서준',
    downloads: 1033,
    config: { tableBackgroundType: 'gradient', gradientPreset: 'deep-blue', ...WHITE_TEXTS, courseItemAlpha: 0.3, courseItemBorderRadius: 10 },
  },
  {
    name: ['萤火虫之湖', '螢火蟲之湖', 'Firefly Lake', 'ホタルの湖', '반딧불이 호수', 'Le lac aux lucioles', 'El lago de las luciérnagas'],
    description: [
      '会动的背景：萤火虫在湖面上飞。',
      '會動的背景：螢火蟲在湖面上飛。',
      'A moving background: fireflies over a dark lake.',
      '動く背景：暗い湖の上を飛ぶホタル。',
      '움직이는 배경: 어두운 호수 위의 반딧불이.',
      'Un fond animé : des lucioles sur un lac sombre.',
      'Un fondo animado: luciérnagas sobre un lago oscuro.',
    ],
    tags: [['动态', '動態', 'Animated', '動画', '움직임', 'Animé', 'Animado'], NIGHT],
    author: 'はるか',
    downloads: 688,
    config: {
      tableBackgroundType: 'video',
      tableBackgroundVideo: '/pictures/skins/fireflies.mp4',
      tableBackgroundImage: '',
      tableBackgroundColor: '#10222e',
      gradientPreset: 'deep-blue',
      ...WHITE_TEXTS,
      courseItemAlpha: 0.3,
      courseItemBorderRadius: 10,
    },
  },
  {
    name: ['留白', '留白', 'Clear Sky', '余白', '여백', 'Ciel clair', 'Cielo claro'],
    description: [
      '回到最初的样子。',
      '回到最初的樣子。',
      'Back to how it all began.',
      'はじめの姿にもどる。',
      '처음 모습 그대로.',
      'Retour à l’apparence d’origine.',
      'De vuelta al aspecto original.',
    ],
    tags: [PLAIN, LIGHT],
    author: 'Lucía Ferrán',
    downloads: 401,
    config: { tableBackgroundType: 'gradient', gradientPreset: 'default', ...DARK_TEXTS, courseItemAlpha: 0.9, courseItemBorderRadius: 8 },
  },
  {
    name: ['只看本周', '只看本週', 'Only This Week', '今週だけ', '이번 주만', 'Seulement cette semaine', 'Solo esta semana'],
    description: [
      '不显示其他周的课，背景和颜色保持不变。',
      '不顯示其他週的課，背景和顏色保持不變。',
      'Hides the classes of other weeks. Background and colors stay as they are.',
      'ほかの週の授業を隠します。背景と色はそのままです。',
      '다른 주의 수업을 숨겨요. 배경과 색은 그대로예요.',
      'Masque les cours des autres semaines. Le fond et les couleurs ne changent pas.',
      'Oculta las clases de otras semanas. El fondo y los colores no cambian.',
    ],
    tags: [PLAIN],
    author: '白一诺',
    downloads: 0,
    config: { showOtherWeekCourse: false },
  },
];

/** What a student's whole look holds: all display settings but one. */
const { showCurrentTimeLine: _, ...USUAL_LOOK } = DEFAULT_SCHEDULE_DISPLAY_SETTINGS;

export function seedThemes({ data, bench }: Seeding) {
  const inAll = <Text>(texts: Text[]) => Object.fromEntries(LANGUAGES.map((language, at) => [language, texts[at]]));
  // A store that has grown for years, to see whether it still scrolls.
  const skins = bench ? Array.from({ length: 300 }, (_unused, place) => SKINS[place % SKINS.length]) : SKINS;
  for (const { name, description, tags, ...skin } of skins) {
    const tagsIn = LANGUAGES.map((_language, at) => tags.map((words) => words[at]));
    addTheme(data, {
      ...skin,
      name: name[0],
      name_i18n: inAll(name),
      description: description[0],
      description_i18n: inAll(description),
      tags: tagsIn[0],
      tags_i18n: inAll(tagsIn),
    });
  }
  addTheme(data, {
    name: 'Couleurs d’automne de Valbrume',
    description: '',
    tags: ['automne', 'doux'],
    previewImages: [],
    author: 'Maëlle',
    downloads: 37,
    config: { ...USUAL_LOOK, gradientPreset: 'orange', courseTextColor: '#5d3a1a', headerTextColor: '#5d3a1a', courseItemBorderRadius: 16 },
  });
}
