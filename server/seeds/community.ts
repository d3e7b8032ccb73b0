import type { PostMode } from '@/api/community';
import { addPost } from '../api/community';
import { MINUTE } from '../codes';
import type { People } from '../people';
import { newId } from '../store';
import type { Seeding } from './index';

/** What the students have photographed: the files in server/pictures/. */
type Picture =
  | 'bicycle' | 'books' | 'cat' | 'games' | 'ginkgo' | 'hill' | 'lake' | 'lamp' | 'noodles' | 'poster' | 'rackets' | 'rain';

type Reply = [by: keyof People, text: string, likes?: number];

interface Draft {
  by: keyof People;
  /** Hours ago. */
  ago: number;
  mode?: PostMode;
  /** The topic that says what the post is about. */
  about?: string;
  text?: string;
  pictures?: Picture[];
  likes?: number;
  replies?: Reply[];
}

const PRESET = { post: 'Campus', question: 'Need', event: 'Meetup' };

export function seedCommunity({ data, today, people, bench }: Seeding) {
  const before = (hours: number) => new Date(today.getTime() - hours * 60 * MINUTE).toISOString();

  const add = ({ by, ago, mode = 'post', about, text = '', pictures = [], likes = 0, replies = [] }: Draft) =>
    addPost(data, {
      accountId: people[by]._id,
      createdAt: before(ago),
      content: text,
      mode,
      topics: about ? [PRESET[mode], about] : [PRESET[mode]],
      pictures: pictures.map((name) => `/pictures/${name}.webp`),
      likes,
      views: likes * 6 + replies.length * 9 + Math.round(ago),
      // The newest one stands first, and all of them came after the post.
      replies: replies.map(([author, body, liked = 0], place) => ({
        id: newId(),
        accountId: people[author]._id,
        createdAt: before((ago * (place + 0.6)) / (replies.length + 1)),
        body,
        likes: liked,
      })),
    });

  [...NOW, ...THIS_WEEK, ...EARLIER].forEach(add);

  if (!bench) return;
  // All of them newer than the rest, so that they fill the plaza.
  const writers = Object.keys(people) as (keyof People)[];
  for (let place = 0; place < 60; place++) {
    const { text, about } = EARLIER[place % EARLIER.length];
    const pictures = Array.from({ length: 1 + (place % 3) }, (_, at) => PICTURES[(place + at) % PICTURES.length]);
    const mode = (['post', 'question', 'event'] as const)[place % 3];
    const name = `${place + 1} ${about ?? text}`;
    add({ by: writers[place % writers.length], ago: place / 100, mode, about: name, text, pictures, likes: place });
  }
}

const PICTURES: Picture[] = ['bicycle', 'books', 'cat', 'games', 'ginkgo', 'hill', 'lake', 'lamp', 'noodles', 'poster', 'rackets', 'rain'];

/** One that a student could read in the composer's 500 characters, and not one more. */
const WHOLE_TEXT =
  '开学第一周我给自己定了个规矩：每天只带一本书去图书馆，看完才许换。到今天正好十周，一共看完了九本，第十本昨晚在三楼靠窗的位子上翻到最后一页，灯刚好灭了一半。' +
  '想把这份书单留在这里，谁要谁拿。前三本是给刚入学、还不知道自己喜欢什么的人：一本讲城市怎么长出来，一本讲一个人怎么学会看云，一本是很薄的诗集，适合等食堂排队的时候看。' +
  '中间四本和专业有一点关系，又不是教材。学计算机的可以从讲机械钟的那本开始，你会发现“精确”这件事花了人类几百年；学法律的可以看那本旧案集，每个案子只有两页，结尾都不告诉你对错。' +
  '最后两本是小说，都发生在岛上。我不说结局，只说看的时候外面一直在下雨，我把伞借给了对面的同学，她第二天还回来，里面夹了一张纸条，写着下一本该看什么。' +
  '所以第十一本不是我选的。如果你也在三楼靠窗，看见一把蓝色的伞，它是公用的，下雨就拿走，记得夹一张纸条。书都在二楼文学区，索书号我贴在伞柄上。' +
  '周四晚上七点我会在老位子，带一壶茶和两个多的杯子，不讲课，不打卡，只是坐在一起看书。想聊的话，我们到门口那棵银杏下面去聊，风大就早点散。下周见，带上你最近没看完的那一本。期中别慌，先把眼前的这一页看完，再翻下一页。';

/** The last hour. */
const NOW: Draft[] = [
  {
    by: 'jin',
    ago: 0.2,
    mode: 'event',
    about: '周五桌游夜',
    text: '晚上七点，图书馆旁的咖啡馆。带了两盒新游戏，规则十分钟讲完，第一次玩也行。还差两个人。',
    pictures: ['games'],
    likes: 38,
    replies: [
      ['jiang', '算我一个，室友也可能来。', 3],
      ['deng', '可以只来看猫吗？咖啡馆那只。', 6],
      ['xu', '八点才下课，留个位子。', 1],
    ],
  },
  { by: 'deng', ago: 0.7, about: '台灯 20 元，今晚可取', text: '用了一年，三档亮度都正常。3 号楼楼下交接。', pictures: ['lamp'], likes: 6, replies: [['zhou', '我要，八点下楼。']] },
  {
    by: 'claire',
    ago: 0.9,
    mode: 'question',
    about: 'Qui a les diapositives du cours 6\u00a0?',
    text: 'J’ai manqué le cours de mardi. Je peux échanger contre mes notes de statistiques, bien lisibles.',
    likes: 4,
    replies: [['hugo', 'Je te les envoie ce soir.', 2]],
  },
];

const THIS_WEEK: Draft[] = [
  {
    by: 'xu',
    ago: 70,
    about: '3号楼的猫',
    text: '它今天在窗台上睡了一个下午，谁来都不抬头。\n期末前请轻轻路过。',
    pictures: ['cat'],
    likes: 12_300,
    replies: [
      ['deng', '原来它叫“期末”！', 24],
      ['emil', 'Tell him I said hi, and that the heater on the third floor works again.', 9],
      ['sofia', 'He looks like he has no exams.', 5],
      ['he', '昨天它在物理楼，今天在3号楼，它修双学位。', 41],
      ['hana', 'かわいい！'],
    ],
  },
  {
    by: 'zhou',
    ago: 52,
    mode: 'question',
    about: '食堂哪个窗口值得排队',
    text: '新来的朋友周末到，只有一顿饭的机会。说窗口，说菜名，说为什么。',
    pictures: ['noodles'],
    likes: 96,
    replies: canteen(),
  },
  { by: 'lin', ago: 3, mode: 'question', about: '谁有第六周的课件', text: '高数周二那节，老师说会上传，结果没有。拍照的也行。', likes: 7, replies: [['zhou', '有，发你邮箱了。', 2], ['mei', '上学期的要吗？例题一样。']] },
  { by: 'lin', ago: 21, mode: 'question', about: '周日羽毛球缺一个', text: '下午三点，体育馆 4 号场，水平随意，拍子我有两把。', pictures: ['rackets'], likes: 12, replies: [['jiang', '我来！']] },
  { by: 'lin', ago: 44, mode: 'question', text: '有人一起拼车去高铁站吗？周五下午五点，两个箱子以内。', likes: 3 },
  { by: 'lin', ago: 97, mode: 'question', about: '求一个安静的自习教室', text: '图书馆满了。教学楼哪几间晚上不上课？', likes: 15, replies: [['he', '教三 204，周二周四空着。', 8], ['xu', '别说出来……', 12]] },
  { by: 'lin', ago: 5.5, about: '雨天的图书馆', text: '三楼，热水够，位子够。', pictures: ['rain'], likes: 57, replies: [['jiang', '你坐了我的位子。', 10]] },
  {
    by: 'freja',
    ago: 5,
    mode: 'event',
    about: 'Sunday ride',
    text: 'Around the lake on Sunday, 8 a.m. at the north gate. Slow pace, noodles halfway.',
    pictures: ['lake', 'bicycle', 'noodles'],
    likes: 86,
    replies: [['emil', 'In, if someone lends me a pump.', 3], ['noor', 'Mine is in the basement, take it.', 1]],
  },
  { by: 'he', ago: 9, mode: 'event', about: '周六看土星', text: '物理楼楼顶，八点开始，多云也开门，有热茶。', likes: 64, replies: [['tang', '可以带相机吗？'], ['he', '可以，别开闪光灯。', 4]] },
  { by: 'hugo', ago: 16, mode: 'event', about: 'Escalade, mercredi à 18 h', text: 'Première séance gratuite, chaussons prêtés. On finit par des crêpes.', likes: 22 },
  { by: 'tang', ago: 26, about: '毕业音乐会海报', text: '画了三稿，老师选了第一稿。周末演出，票在学生中心。', pictures: ['poster'], likes: 143, replies: [['xu', '第一稿最好看。', 5], ['minjun', '멋지다!', 2]] },
  { by: 'su', ago: 30, about: '江边的晚上', pictures: ['lake', 'bicycle'], likes: 71 },
  { by: 'jiang', ago: 33, about: '转让山地车', text: '骑了两年，链条刚换，送一把锁。150，可以先试骑。', pictures: ['bicycle'], likes: 9, replies: [['qiao', '还在吗？']] },
  { by: 'mumu', ago: 37, text: '今天走了一条没走过的路回宿舍，多花了二十分钟，看到三棵银杏。', pictures: ['ginkgo'], likes: 88 },
  { by: 'minjun', ago: 40, mode: 'question', text: 'Anyone up for a language exchange? Korean for Chinese, coffee for free.', likes: 18, replies: [['wen', '法语要不要也换一换？', 2]] },
  { by: 'xiao', ago: 48, about: '辩题征集', text: '下周校内赛，想要一个两边都说得通的题目。', likes: 11, replies: [['fan', '食堂该不该取消排队。', 7]] },
  {
    by: 'fan',
    ago: 56,
    about: '十周，十本书',
    text: WHOLE_TEXT,
    likes: 210,
    replies: [['wen', '周四我去，带第七本。', 6], ['mei', '伞今天在我这里，纸条换了。', 19]],
  },
  { by: 'mei', ago: 60, text: '实验室的打印机修好了，纸自己带。', likes: 8 },
  { by: 'qiao', ago: 63, about: '考研倒数', text: '早上六点半，操场，背单词，不聊天。', likes: 45 },
  { by: 'lu', ago: 66, about: '免费修耳机', text: '周三下午在实验楼大厅。只收故事，不收钱。', likes: 132, replies: [['lin', '左耳没声音能修吗？'], ['lu', '能，多半是线。', 4]] },
  {
    by: 'hana',
    ago: 74,
    about: '一周的校园',
    text: '每天一张。',
    pictures: ['ginkgo', 'rain', 'lake', 'books', 'noodles', 'hill', 'cat', 'lamp', 'bicycle'],
    likes: 175,
    replies: [['deng', '第七天赢了。', 14]],
  },
  { by: 'sofia', ago: 78, text: 'Lost: one blue scarf, somewhere between the library and the tram. It was my grandmother’s.', likes: 29, replies: [['freja', 'There’s one on the fence at stop 4!', 11]] },
  { by: 'wen', ago: 82, about: '法语角', text: '周二晚上，说错没关系，蛋糕先到先得。', likes: 31 },
  { by: 'xiao', ago: 88, about: '秋天的法学院', pictures: ['ginkgo', 'books'], likes: 40 },
  { by: 'jin', ago: 92, text: '宏观作业第三题的答案是不是印错了？算了四遍都是负数。', likes: 17, replies: [['lu', '是印错了，老师刚说。', 9]] },
  { by: 'deng', ago: 101, about: '借三脚架', text: '周末拍星星，周一早上还，押一顿饭。', likes: 5, replies: [['he', '天文社有。']] },
  { by: 'jiang', ago: 108, text: '洗衣房二号机又能用了！', likes: 52 },
  {
    by: 'claire',
    ago: 115,
    about: 'Covoiturage vers la côte pour le grand week-end du 11 novembre',
    text: 'Départ vendredi à 17 h, trois places, retour dimanche soir.',
    likes: 13,
  },
  { by: 'zhou', ago: 122, about: '线代笔记，按章分好了', text: '手写扫描，目录在第一页。看不清的地方直接问我。', pictures: ['books', 'lamp'], likes: 190, replies: [['qiao', '救命恩人。', 8]] },
  { by: 'he', ago: 130, text: '今晚月亮很亮，别只看手机。', likes: 76 },
];

/** Beyond the week: the recommendation shows them by their time. */
const EARLIER: Draft[] = [
  { by: 'lin', ago: 175, mode: 'question', about: '二手教材哪里收', text: '大一的书不想留了，干净，没怎么写字。', likes: 6 },
  { by: 'jin', ago: 182, mode: 'event', about: '宿舍楼烧烤', text: '自带食材，炭我来。下雨改成火锅。', likes: 58, replies: [['deng', '求下雨。', 6]] },
  { by: 'su', ago: 190, about: '周末爬山', text: '慢慢走，不赶路，山顶有面。', pictures: ['hill'], likes: 49 },
  { by: 'fan', ago: 198, text: '读书会这周讲短篇，没看完也可以来听。', likes: 12 },
  { by: 'hugo', ago: 205, about: 'Vélo à vendre', text: 'Freins neufs, lumière comprise. 80 €.', pictures: ['bicycle'], likes: 7 },
  { by: 'lin', ago: 214, mode: 'question', text: '校医院周末开门吗？', likes: 2, replies: [['sofia', 'Saturday morning only.', 1]] },
  { by: 'tang', ago: 221, about: '帮忙填问卷', text: '十二个问题，关于椅子。填完送贴纸。', likes: 23 },
  { by: 'minjun', ago: 230, about: '밤샘 코딩 모임', text: '금요일 밤, 과방에서. 라면 있음.', likes: 16 },
  { by: 'freja', ago: 239, about: 'Cold water club', text: 'Two minutes in the lake, twenty minutes of coffee.', pictures: ['lake'], likes: 34 },
  { by: 'qiao', ago: 248, text: '图书馆占座的书包请自己学会走路。', likes: 301, replies: [['xu', '它们组了个读书会。', 37]] },
  { by: 'lu', ago: 257, mode: 'event', about: '焊接入门', text: '两小时，做一盏小夜灯带走。材料费 15。', likes: 83 },
  { by: 'hana', ago: 266, about: '模型を見に来て', text: '建築学科の廊下に一週間だけ。', pictures: ['lamp', 'books'], likes: 27 },
  { by: 'wen', ago: 276, text: '公共课的作业可以用法语写吗？问了，可以。', likes: 19 },
  { by: 'lin', ago: 287, mode: 'question', about: '选课求建议', text: '下学期想选一门和专业没关系的课。', likes: 9, replies: [['mei', '摄影，作业是散步。', 6]] },
  { by: 'mei', ago: 298, about: '旧显示器，24 寸', text: '接口齐全，有一个亮点，在角上。自取。', likes: 14 },
  { by: 'sofia', ago: 310, mode: 'event', about: 'Donación de sangre', text: 'Jueves, de 9 a 14 h, en la facultad. Hay galletas.', likes: 41 },
  { by: 'lin', ago: 322, text: '第一次自己做饭，锅还在。', likes: 66, replies: [['jiang', '厨房还在吗？', 15]] },
  { by: 'deng', ago: 335, about: '拍毕业照', text: '三个人起，不修脸，只修光。', likes: 37 },
  { by: 'he', ago: 348, about: '望远镜借用须知', text: '先学会关灯。', likes: 20 },
  { by: 'jiang', ago: 362, about: '羽毛球拍，九成新', text: '换了新的，这把送三个球。', pictures: ['rackets'], likes: 10 },
  { by: 'xu', ago: 376, text: 'Speaking corner moved to room 305. Bring a story, not a dictionary.', likes: 13 },
  { by: 'zhou', ago: 390, about: '丢了一支钢笔', text: '黑色，笔帽有牙印。牙印是我的。', likes: 28 },
  { by: 'mumu', ago: 405, text: '有没有人也喜欢一个人吃饭，但偶尔想坐在同一张桌子。', likes: 94, replies: [['fan', '食堂二楼，靠柱子那张。', 21]] },
  { by: 'jin', ago: 436, about: '拼一箱橙子', text: '十斤，四个人分刚好。', likes: 21 },
  { by: 'su', ago: 450, mode: 'event', about: '夜骑', text: '二十公里，九点前回来，要有车灯。', likes: 25 },
  { by: 'tang', ago: 464, text: '打印店老板学会了双面打印。普天同庆。', likes: 47 },
  { by: 'minjun', ago: 470, mode: 'question', text: 'Does anyone still have a CD drive? One night is enough.', likes: 11 },
  { by: 'tang', ago: 474, mode: 'question', text: '哪里能打印 A1 的海报？学校里最大只有 A3。', likes: 5 },
  { by: 'lu', ago: 477, text: '示波器和咖啡放在一起的那位，示波器没事。', pictures: ['rain'], likes: 55 },
  { by: 'wen', ago: 479, text: 'Un coin tranquille pour lire, et personne ne le sait.', pictures: ['ginkgo'], likes: 30 },
  { by: 'xu', ago: 483, text: '听力练到一半，猫进来了。', pictures: ['cat', 'books'], likes: 72 },
  { by: 'fan', ago: 486, text: '旧书摊又摆出来了，老板说今年最后一次，每年都这么说。', likes: 39 },
  { by: 'qiao', ago: 490, about: '海边捡垃圾', text: '手套和袋子都有，带上水。', likes: 68 },
];

/** Everybody has a word on lunch. */
function canteen(): Reply[] {
  const who = ['jiang', 'he', 'xu', 'deng', 'su', 'fan', 'tang', 'qiao', 'xiao', 'lu', 'wen', 'jin', 'mumu', 'freja', 'hana', 'mei'] as const;
  const words = [
    '二楼面档，加蛋。', '一楼最左边的豆花。', '麻辣烫，但要十一点半以前。', '番茄牛腩，汤可以续。', '哪个窗口都行，别坐门口。',
    '清真窗口的拌面，阿姨记得每个人。', '周三的糖醋排骨。', '自己带碗，多一勺。', '包子。永远是包子。', '三楼，因为没人知道三楼。',
    'The noodles on the second floor, and ask for the small chilli.', '石锅饭，锅巴是重点。', '问保安，他吃得最久。',
  ];
  return Array.from({ length: 40 }, (_, place) => [who[place % who.length], words[place % words.length], (place * 7) % 12]);
}
