import { addMessage, type NewMessage } from '../api/notifications';
import { say } from '../texts';
import type { Seeding } from './index';

type Draft = Omit<NewMessage, 'createdAt'>;

export function seedNotifications({ data, today, people: { lin, noor, claire }, bench }: Seeding) {
  /** Never later than now, however early the server starts. */
  const moment = (daysAgo: number, clock: string) => {
    const [hours, minutes] = clock.split(':').map(Number);
    const day = new Date(today.getFullYear(), today.getMonth(), today.getDate() - daysAgo, hours, minutes);
    return new Date(Math.min(day.getTime(), today.getTime() - 60_000)).toISOString();
  };

  for (const [daysAgo, clock, draft] of BROADCASTS) {
    addMessage(data, [lin, claire], { isRead: daysAgo > 6, ...draft, createdAt: moment(daysAgo, clock) });
  }
  for (const [daysAgo, clock, draft] of FOR_LIN) {
    addMessage(data, lin, { isRead: daysAgo > 6, ...draft, createdAt: moment(daysAgo, clock) });
  }
  // The long tail of a term: something small every few days.
  SMALL_THINGS.forEach(([type, title, content], place) =>
    addMessage(data, lin, { type, title, content, isRead: true, createdAt: moment(12 + Math.round(place * 2.3), `${9 + (place % 11)}:24`) }),
  );
  for (const [daysAgo, clock, draft] of FOR_CLAIRE) {
    addMessage(data, claire, { isRead: daysAgo > 4, ...draft, createdAt: moment(daysAgo, clock) });
  }
  addMessage(data, noor, { ...WELCOME, createdAt: moment(0, '08:12') });

  if (!bench) return;
  for (let place = 0; place < 1000; place++) {
    const [type, title, content] = SMALL_THINGS[place % SMALL_THINGS.length];
    const isRead = place % 3 > 0;
    addMessage(data, bench, { type, title: `${place + 1} ${title}`, content, isRead, createdAt: moment(place, '09:24') });
  }
}

const WELCOME: Draft = {
  type: 'welcome',
  title: '欢迎来到 Morvik',
  title_i18n: say(
    '欢迎来到 Morvik',
    '歡迎來到 Morvik',
    'Welcome to Morvik',
    'Morvikへようこそ',
    'Morvik에 오신 것을 환영합니다',
    'Bienvenue sur Morvik',
    'Te damos la bienvenida a Morvik',
  ),
  content: '从学校导入课表，只要一分钟。',
  content_i18n: say(
    '从学校导入课表，只要一分钟。',
    '從學校匯入課表，只要一分鐘。',
    'Import your schedule from your school in a minute.',
    '学校の時間割を1分で取り込めます。',
    '학교 시간표를 1분 만에 가져오세요.',
    'Importez vos cours en une minute.',
    'Importa tu horario en un minuto.',
  ),
  action_type: 'path',
  action_value: '/schedule-import',
};

/** Days ago, time of day, text. */
const BROADCASTS: [number, string, Draft][] = [
  [
    0,
    '07:30',
    {
      type: 'activity',
      title: '期中自习室，一起学',
      title_i18n: say(
        '期中自习室，一起学',
        '期中自習室，一起讀書',
        'Midterms: study together',
        '中間試験、いっしょに勉強しよう',
        '중간고사, 함께 공부해요',
        'Partiels : révisons ensemble',
        'Parciales: estudiemos juntos',
      ),
      content: '图书馆三楼从下周一起延长开放到晚上十一点，一个人来，或者和室友一起。',
      content_i18n: say(
        '图书馆三楼从下周一起延长开放到晚上十一点，一个人来，或者和室友一起。',
        '圖書館三樓從下週一起延長開放到晚上十一點，一個人來，或者和室友一起。',
        'From Monday the third floor of the library stays open until eleven.',
        '月曜日から図書館の3階は夜11時まで開いています。',
        '월요일부터 도서관 3층을 밤 11시까지 엽니다.',
        'Dès lundi, le troisième étage de la bibliothèque reste ouvert jusqu’à 23 h.',
        'Desde el lunes, la tercera planta de la biblioteca abre hasta las 23:00.',
      ),
      content_rich_i18n: {
        'zh-CN': `<p><img src="/pictures/study-evening.svg" alt="三个人在灯下看书"></p><h2>图书馆开到晚上十一点</h2>
          <p>从下周一到月底，三楼自习室每天延长开放。一个人来，或者和室友一起。</p>
          <h3>带什么</h3><ul><li>校园卡，九点以后刷卡进门</li><li>有盖的水杯</li><li>耳机，安静区不外放</li></ul>
          <blockquote>靠窗的 40 个座位可以提前一天预约。</blockquote>
          <p>座位和楼层图见<a href="https://library.example.edu/">图书馆主页</a>。</p>`,
        'en-US': `<p><img src="/pictures/study-evening.svg" alt="Three readers at a table"></p><h2>The library is open until eleven</h2>
          <p>From Monday to the end of the month, the study rooms on the third floor close later. Come alone or with your roommates.</p>
          <h3>What to bring</h3><ul><li>Your student card: after nine it opens the door</li><li>A cup with a lid</li><li>Headphones</li></ul>
          <blockquote>The 40 seats at the windows can be booked a day ahead.</blockquote>
          <p>Seats and floors are on the <a href="https://library.example.edu/">library’s page</a>.</p>`,
        'fr-FR': `<p><img src="/pictures/study-evening.svg" alt="Trois lecteurs à une table"></p><h2>La bibliothèque ouvre jusqu’à 23 h</h2>
          <p>De lundi à la fin du mois, les salles de travail du troisième étage ferment plus tard. Venez seul ou à plusieurs.</p>
          <h3>À emporter</h3><ul><li>Votre carte d’étudiant : après 21 h, elle ouvre la porte</li><li>Une gourde</li><li>Un casque</li></ul>
          <blockquote>Les 40 places près des fenêtres se réservent la veille.</blockquote>
          <p>Plan des étages sur <a href="https://library.example.edu/">le site de la bibliothèque</a>.</p>`,
      },
      action_type: 'url',
      action_value: 'https://library.example.edu/',
    },
  ],
  [
    1,
    '12:00',
    {
      type: 'system_announcement',
      title: '本周六凌晨服务器维护',
      title_i18n: say(
        '本周六凌晨服务器维护',
        '本週六凌晨伺服器維護',
        'Maintenance this Saturday night',
        '土曜日未明のサーバーメンテナンス',
        '토요일 새벽 서버 점검',
        'Maintenance dans la nuit de samedi',
        'Mantenimiento la madrugada del sábado',
      ),
      content: '周六 1:00 到 3:00 暂时无法同步课表。\n手机里已有的课表照常可看。',
      content_i18n: say(
        '周六 1:00 到 3:00 暂时无法同步课表。\n手机里已有的课表照常可看。',
        '週六 1:00 到 3:00 暫時無法同步課表。\n手機裡已有的課表照常可看。',
        'From 1:00 to 3:00 schedules can’t be synced.\nWhat is on your phone stays there.',
        '1:00～3:00は時間割を同期できません。\nスマートフォンの時間割はそのまま見られます。',
        '1:00부터 3:00까지 시간표를 동기화할 수 없습니다.\n휴대폰에 있는 시간표는 그대로 볼 수 있습니다.',
        'De 1 h à 3 h, pas de synchronisation.\nVos cours restent visibles sur le téléphone.',
        'De 1:00 a 3:00 no se podrá sincronizar.\nTu horario sigue visible en el teléfono.',
      ),
    },
  ],
  [
    21,
    '10:05',
    {
      type: 'announcement',
      title: '资料库新增往年试卷',
      title_i18n: say(
        '资料库新增往年试卷',
        '文件庫新增考古題',
        'Past exams in the library of documents',
        '資料に過去問を追加しました',
        '자료실에 기출문제가 추가되었습니다',
        'Annales ajoutées aux documents',
        'Exámenes anteriores en los documentos',
      ),
      content: '高等数学、线性代数等 12 门课程。',
      content_i18n: say(
        '高等数学、线性代数等 12 门课程。',
        '微積分、線性代數等 12 門課程。',
        'For 12 courses.',
        '12科目分あります。',
        '12개 과목입니다.',
        'Pour 12 matières.',
        'De 12 asignaturas.',
      ),
      action_type: 'path',
      action_value: '/documents',
    },
  ],
];

const FOR_LIN: [number, string, Draft][] = [
  [1, '18:02', { type: 'school_notice', title: '周三的高等数学已调课', content: '改到周四 7-8 节，教一 301。', action_type: 'path', action_value: ' /schedule ' }],
  [2, '09:15', { type: 'tips', title: '长按课程可以移动时间', content: '只改这一周，或者每周都改。' }],
  [3, '20:40', { type: 'parse_rule', title: '云溪大学教务系统已更新', content: '重新导入一次，课表会更准确。', action_type: 'path', action_value: '/schedule-import' }],
  [4, '17:26', { type: 'club_event', title: '羽毛球社招新结果', content: '欢迎加入！第一次训练在周二下午。\n\n带上球拍和水，没有球拍的话社里有。' }],
  [5, '11:30', { type: 'card', title: '校园卡余额不足', content: '还剩 6.40 元，可以在校园卡应用里充值。', action_type: 'deeplink', action_value: 'campuscard://top-up' }],
  [8, '16:10', { type: 'system', title: 'Library card renewal', title_i18n: 'Library card renewal', content: 'Your library card is valid for another year. Nothing to do.' }],
  [
    9,
    '13:45',
    {
      type: 'school',
      title: '关于调整本学期公共选修课退选时间、补选名额以及跨校区课程班车时刻的补充说明',
      content: '退选截止到本周五 17:00。\n补选名额每天 12:00 更新。\n班车时刻见各校区公告栏。',
    },
  ],
  [10, '19:05', { type: 'support', title: '你反馈的网页问题已解决', content: '写着 <b> 的课程名现在照原样显示：<b>实验课</b> & 讲座。' }],
  [
    11,
    '08:30',
    {
      type: 'hint',
      title: '把课表放到桌面',
      content: '小组件有三种大小。',
      content_rich: '<h2>三种大小</h2><ol><li>今天的课</li><li>今天和明天</li><li>整周</li></ol><p>长按桌面，选择“小组件”。</p>',
      action_type: 'path',
      action_value: '/widget-settings',
    },
  ],
  [88, '08:12', { ...WELCOME }],
];

/** Kind, title, text. */
const SMALL_THINGS: [string, string, string][] = [
  ['document', '《高等数学 上 期中复习》已通过审核', '贡献值 +5。'],
  ['reply', '江远回复了你', '三楼靠窗还有位子，我帮你占一个？'],
  ['week', '第 7 周开始了', '这周有 16 节课，周五下午没课。'],
  ['document', '《线性代数公式表》被收藏 20 次', '贡献值 +2。'],
  ['reply', '周可回复了你', '第三题要先换元，我拍给你。'],
  ['week', '第 6 周开始了', '这周有 15 节课，周二最满。'],
  ['activity', '校园歌手赛报名', '周五晚上截止，地点在大学生活动中心。'],
  ['reply', '灯灯赞了你的帖子', '“图书馆的猫今天也在值班”'],
  ['week', '第 5 周开始了', '摄影基础从这周开始。'],
  ['document', '《大学物理实验报告模板》已通过审核', '贡献值 +5。'],
  ['reply', '许愿回复了你', '听力我是每天早上听十分钟。'],
  ['week', '第 4 周开始了', '物理实验从这周开始。'],
  ['tip', '课程可以有自己的颜色', '在课程表右上角打开配色。'],
  ['reply', '何必回复了你', '阴天也出摊，八点操场见。'],
  ['week', '第 3 周开始了', '音乐鉴赏从这周开始。'],
  ['document', '《程序设计基础 课堂笔记》被下载 50 次', '贡献值 +3。'],
  ['activity', '社团招新在周末', '操场东侧，九点到四点。'],
  ['reply', '江远关注了你', '你们在同一所学校。'],
  ['week', '第 2 周开始了', '单双周的课这周会换。'],
  ['school', '教材领取时间', '周一到周三，教二一楼。'],
  ['reply', '周可赞了你的帖子', '“有没有人一起上周六的选修”'],
  ['week', '第 1 周开始了', '先上单周的课。'],
  ['tip', '没有网络也能看课表', '课表保存在手机里。'],
  ['school', '校园网账号已开通', '用学号登录，初始密码见录取通知书。'],
  ['school', '报到要带的东西', '身份证、录取通知书和两张照片。'],
  ['activity', '新生音乐会', '周日晚上七点，入场不用票。'],
  ['school', '体检安排', '请带校园卡，早上不要吃东西。'],
  ['document', '资料库向新生开放', '每天可以下载 5 份。'],
  ['parse', '云溪大学已适配', '可以从教务系统导入课表了。'],
  ['reply', '灯灯回复了你', '宿舍的台灯我会修！'],
  ['tip', '和朋友分享课表', '发一个分享码就行。'],
  ['school', '宿舍分配结果', '可以在学校主页查看。'],
  ['activity', '迎新晚会征集节目', '报名到周五。'],
  ['school', '录取通知书已寄出', '预计三天内送达。'],
];

const FOR_CLAIRE: [number, string, Draft][] = [
  [
    0,
    '07:10',
    {
      type: 'announcement',
      title: 'Fermeture exceptionnelle de la bibliothèque universitaire et des salles informatiques',
      content: 'Samedi, toute la journée. Les prêts sont prolongés d’office.',
    },
  ],
  [1, '12:05', { type: 'school', title: 'Cours déplacé : Droit constitutionnel', content: 'Jeudi à 08:30, Amphi Curie.', action_type: 'path', action_value: '/schedule' }],
  [6, '09:00', { type: 'tip', title: 'Déplacez un cours du doigt', content: 'Cette semaine ou toutes.' }],
  [14, '16:45', { type: 'event', title: "Soirée d'accueil des nouveaux étudiants", content: 'Vendredi à 19 h, au foyer.' }],
  [56, '08:12', { ...WELCOME }],
];
