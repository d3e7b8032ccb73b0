import { Hono } from 'hono';
import type { ExploreConfig, ExploreItem } from '@/api/explore';
import { toDateText } from '@/utils/timetable/weeks';
import { ok, type Env } from '../reply';
import { say } from '../texts';
import { PRACTICE } from './schools';

const COUNTDOWN = `function (React, RN, Host) {
  const day = Host.getParam('day');
  const [year, month, date] = String(day).split(/\\D+/);
  const now = new Date();
  const today = new Date(now.getFullYear(), now.getMonth(), now.getDate());
  const days = Math.round((new Date(year, month - 1, date) - today) / 86400000);
  const text = (size, color, children) => React.createElement(RN.Text, { style: { fontSize: size, color } }, children);
  return () =>
    React.createElement(RN.View, { style: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8 } },
      text(96, '#1677ff', isNaN(days) ? '?' : days),
      text(17, '#808894', day));
}`;

/** The tools of a fresh server. Their pages lie on the campus site. */
function toolsAt(origin: string): ExploreItem[] {
  const campus = `${origin}/campus`;
  return [
    {
      id: 'documents',
      categoryId: 'study',
      title: say('资料', '資料', 'Documents', '資料', '자료', 'Documents', 'Documentos'),
      description: say(
        '同学分享的笔记和真题',
        '同學分享的筆記和考古題',
        'Notes and past papers from students',
        'みんなのノートと過去問',
        '학생들이 나눈 노트와 기출문제',
        'Notes et annales partagées',
        'Apuntes y exámenes compartidos',
      ),
      icon: 'menu-book',
      color: '#1677FF',
      action: { type: 'app_route', path: '/documents' },
    },
    {
      id: 'grades',
      categoryId: 'study',
      title: say('成绩', '成績', 'Grades', '成績', '성적', 'Notes', 'Notas'),
      description: say(
        '各学期成绩与绩点',
        '各學期成績與績點',
        'Every term, with your GPA',
        '学期ごとの成績とGPA',
        '학기별 성적과 평점',
        'Chaque semestre et la moyenne',
        'Cada semestre, con tu media',
      ),
      icon: 'assessment',
      color: '#0F9D6B',
      action: { type: 'app_route', path: '/grades' },
    },
    {
      id: 'average',
      categoryId: 'study',
      title: say(
        '加权平均',
        '加權平均',
        'Weighted average',
        '加重平均',
        '가중 평균',
        'Moyenne pondérée de l’année',
        'Media ponderada',
      ),
      description: say(
        '填好成绩，马上算出',
        '填好成績，馬上算出',
        'Type your grades, read the result',
        '成績を入れるとすぐ計算',
        '성적을 넣으면 바로 계산',
        'Vos notes, vos coefficients',
        'Escribe tus notas y mira el resultado',
      ),
      icon: 'calculate',
      color: '#E8590C',
      action: { type: 'open_webview', url: `${campus}/average` },
    },
    {
      id: 'focus',
      categoryId: 'study',
      title: say(
        '专注计时',
        '專注計時',
        'Focus timer',
        '集中タイマー',
        '집중 타이머',
        'Minuteur de concentration',
        'Temporizador de estudio',
      ),
      description: say(
        '学 25 分钟，歇 5 分钟',
        '讀 25 分鐘，休息 5 分鐘',
        '25 minutes of work, 5 of rest',
        '25分学んで5分休む',
        '25분 공부, 5분 휴식',
        '25 minutes de travail, 5 de pause',
        '25 minutos de estudio, 5 de descanso',
      ),
      icon: 'timer',
      color: '#D6336C',
      action: { type: 'open_webview', url: `${campus}/focus`, fullScreen: true },
    },
    {
      id: 'dictionary',
      categoryId: 'study',
      title: say(
        '学习词典',
        '學習詞典',
        'Study dictionary',
        '学習辞典',
        '학습 사전',
        'Dictionnaire d’étude',
        'Diccionario de estudio',
      ),
      description: say(
        '查一个词，中英法对照',
        '查一個詞，中英法對照',
        'One word in three languages',
        'ひとつの語を三つの言語で',
        '한 단어를 세 언어로',
        'Un mot en trois langues',
        'Una palabra en tres idiomas',
      ),
      icon: 'translate',
      color: '#7048E8',
      action: {
        type: 'open_url',
        urlTemplate: `${campus}/find?q={{ word }}`,
        fallbackUrl: `${campus}/find`,
        inputs: [
          {
            name: 'word',
            source: 'prompt',
            prompt: {
              title: say(
                '查哪个词？',
                '查哪個詞？',
                'Which word?',
                'どの語を調べますか？',
                '어떤 단어를 찾을까요?',
                'Quel mot ?',
                '¿Qué palabra?',
              ),
              message: say(
                '中文、英文或法文都可以',
                '中文、英文或法文都可以',
                'In Chinese, English or French',
                '中国語・英語・フランス語で',
                '중국어, 영어, 프랑스어 모두 가능',
                'En chinois, en anglais ou en français',
                'En chino, inglés o francés',
              ),
              placeholder: 'semester',
            },
          },
        ],
      },
    },
    {
      id: 'words',
      categoryId: 'study',
      title: say(
        '单词卡片',
        '單字卡',
        'Word cards',
        '単語カード',
        '단어 카드',
        'Cartes de vocabulaire',
        'Tarjetas de vocabulario',
      ),
      description: say(
        '每天二十张',
        '每天二十張',
        'Twenty a day',
        '毎日20枚',
        '매일 20장',
        'Vingt mots par jour',
        'Veinte al día',
      ),
      icon: 'style',
      color: '#0B7285',
      is_user_provided: true,
      action: { type: 'dynamic_page', scriptUrl: `${campus}/words.js`, params: { words: `${campus}/words.json` } },
    },
    {
      id: 'countdown',
      categoryId: 'study',
      title: say(
        '考试倒计时',
        '考試倒數',
        'Exam countdown',
        '試験までの日数',
        '시험 디데이',
        'Compte à rebours',
        'Cuenta atrás del examen',
      ),
      description: say(
        '还有几天',
        '還有幾天',
        'How many days are left',
        'あと何日？',
        '며칠 남았을까',
        'Combien de jours encore',
        'Cuántos días quedan',
      ),
      icon: 'event',
      color: '#C2255C',
      action: {
        type: 'dynamic_page',
        script: COUNTDOWN,
        inputs: [
          {
            name: 'day',
            source: 'prompt',
            prompt: {
              title: say(
                '哪天考试？',
                '哪天考試？',
                'When is the exam?',
                '試験はいつですか？',
                '시험이 언제인가요?',
                'Quand a lieu l’examen ?',
                '¿Cuándo es el examen?',
              ),
              placeholder: '2027-06-25',
              defaultValue: nextExams(),
            },
          },
        ],
      },
    },
    {
      id: 'library',
      categoryId: 'campus',
      title: say('图书馆', '圖書館', 'Library', '図書館', '도서관', 'Bibliothèque', 'Biblioteca'),
      description: say(
        '开放时间和书单',
        '開放時間和書單',
        'Opening hours and reading lists',
        '開館時間とブックリスト',
        '운영 시간과 추천 도서',
        'Horaires et listes de lecture',
        'Horarios y listas de lectura',
      ),
      icon: 'local-library',
      color: '#0F9D6B',
      action: { type: 'open_webview', url: `${campus}/library` },
    },
    {
      id: 'market',
      categoryId: 'campus',
      title: say(
        '二手书市',
        '二手書市',
        'Second-hand books',
        '古本市',
        '중고 책 장터',
        'Bourse aux livres',
        'Libros de segunda mano',
      ),
      description: say(
        '同学转让的闲置',
        '同學轉讓的閒置',
        'From student to student',
        '学生どうしでゆずり合い',
        '학생끼리 사고팔기',
        'Entre étudiants',
        'Entre estudiantes',
      ),
      icon: 'storefront',
      color: '#E8590C',
      action: { type: 'open_webview', url: `${campus}/market`, appendAuthContext: true, marketplaceMessaging: true },
    },
    {
      id: 'community',
      categoryId: 'campus',
      title: say('校园广场', '校園廣場', 'Community', 'コミュニティ', '커뮤니티', 'Communauté', 'Comunidad'),
      description: say(
        '找搭子、求助、闲聊',
        '找夥伴、求助、閒聊',
        'Find company, help and talk',
        '仲間さがし、相談、雑談',
        '친구 찾기, 도움, 수다',
        'Trouver de l’aide et des amis',
        'Compañía, ayuda y charla',
      ),
      icon: 'forum',
      color: '#7048E8',
      action: { type: 'app_route', path: '/community' },
    },
    {
      id: 'board',
      categoryId: 'campus',
      title: say(
        '校园公告',
        '校園公告',
        'Notice board',
        '学内掲示板',
        '교내 게시판',
        'Tableau d’affichage',
        'Tablón de anuncios',
      ),
      description: say(
        '讲座、招聘和失物',
        '講座、徵才和失物',
        'Talks, jobs, lost and found',
        '講演、求人、落とし物',
        '강연, 채용, 분실물',
        'Conférences, emplois, objets trouvés',
        'Charlas, empleo y objetos perdidos',
      ),
      icon: 'campaign',
      color: '#1971C2',
      action: { type: 'open_webview', url: `${campus}/board` },
    },
    {
      id: 'dormitory',
      categoryId: 'campus',
      title: say(
        '云溪宿舍报修',
        '雲溪宿舍報修',
        'Yunxi dormitory repairs',
        '雲渓寮の修理依頼',
        '윈시 기숙사 수리 신청',
        'Réparations à Yunxi',
        'Reparaciones en Yunxi',
      ),
      description: say(
        '仅限云溪大学',
        '僅限雲溪大學',
        'For students of Yunxi only',
        '雲渓大学の学生専用',
        '윈시대학교 학생 전용',
        'Réservé à l’université de Yunxi',
        'Solo para la universidad de Yunxi',
      ),
      icon: 'handyman',
      color: '#5C940D',
      school_ids: [PRACTICE.script._id],
      action: { type: 'open_webview', url: `${campus}/board?topic=repairs` },
    },
    {
      id: 'search-copied',
      categoryId: 'tools',
      title: say(
        '搜索已复制的词',
        '搜尋已複製的詞',
        'Look up copied text',
        'コピーした語を検索',
        '복사한 말 검색',
        'Chercher le texte copié',
        'Buscar lo copiado',
      ),
      description: say(
        '先复制，再点这里',
        '先複製，再點這裡',
        'Copy a word, then tap here',
        'コピーしてからタップ',
        '복사한 뒤 누르세요',
        'Copiez un mot, puis appuyez ici',
        'Copia una palabra y toca aquí',
      ),
      icon: 'content-paste-search',
      color: '#1971C2',
      action: { type: 'clipboard_open_url', baseUrl: `${campus}/find?q=` },
    },
    {
      id: 'keep-copied',
      categoryId: 'tools',
      title: say(
        '保存已复制的文字',
        '儲存已複製的文字',
        'Keep copied text',
        'コピーした文を保存',
        '복사한 글 보관',
        'Garder le texte copié',
        'Guardar lo copiado',
      ),
      icon: 'content-paste',
      color: '#0B7285',
      action: { type: 'clipboard_save' },
    },
    {
      id: 'network-name',
      categoryId: 'tools',
      title: say(
        '校园网名称',
        '校園網路名稱',
        'Campus network',
        '学内Wi-Fi名',
        '캠퍼스 와이파이 이름',
        'Réseau du campus',
        'Red del campus',
      ),
      description: say(
        '点一下复制',
        '點一下複製',
        'Tap to copy its name',
        'タップでコピー',
        '눌러서 복사',
        'Appuyez pour copier son nom',
        'Toca para copiar su nombre',
      ),
      icon: 'wifi',
      color: '#2F9E44',
      action: { type: 'copy_text', text: 'Campus-Student' },
    },
    {
      id: 'app-settings',
      categoryId: 'tools',
      title: say(
        '应用权限',
        '應用程式權限',
        'App permissions',
        'アプリの権限',
        '앱 권한',
        'Autorisations de l’app',
        'Permisos de la app',
      ),
      description: say(
        '通知、相册和日历',
        '通知、相簿和行事曆',
        'Notifications, photos, calendar',
        '通知、写真、カレンダー',
        '알림, 사진, 캘린더',
        'Notifications, photos, agenda',
        'Notificaciones, fotos y calendario',
      ),
      icon: 'settings',
      color: '#5F6570',
      action: { type: 'open_settings' },
    },
    // Never shown: one is for phones of another kind, one for an app to come.
    {
      id: 'shortcut',
      categoryId: 'tools',
      title: 'Shortcut',
      shortcut: { url: 'https://shortcuts.example/timer' },
      action: { type: 'open_url', url: `${campus}/focus` },
    },
    {
      id: 'future',
      categoryId: 'tools',
      title: 'Future',
      min_app_version: '99',
      action: { type: 'open_url', url: `${campus}/focus` },
    },
  ];
}

/** Exams lie at the end of June and of January. */
function nextExams(today = new Date()): string {
  const year = today.getFullYear();
  const days = [`${year}-01-20`, `${year}-06-25`, `${year + 1}-01-20`];
  return days.find((day) => day >= toDateText(today))!;
}

const configAt = (asked: string): ExploreConfig => {
  const { origin, hostname } = new URL(asked);
  return {
    version: 1,
    categories: [
      { id: 'study', title: say('学习', '學習', 'Study', '学習', '학습', 'Études', 'Estudio') },
      {
        id: 'campus',
        title: say('校园生活', '校園生活', 'Campus life', 'キャンパス', '캠퍼스 생활', 'Vie sur le campus', 'Vida en el campus'),
      },
      { id: 'tools', title: say('小工具', '小工具', 'Handy tools', '便利ツール', '유용한 도구', 'Outils', 'Herramientas') },
    ],
    items: toolsAt(origin),
    authContextDomainWhitelist: [hostname],
  };
};

/** What the Efficiency tab offers, to guests too. */
export const exploreConfig = () => new Hono<Env>().get('/explore', (c) => ok(c, configAt(c.req.url)));
