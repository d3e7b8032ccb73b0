import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { addEntry, keptDocuments, REASON, STATUS, type StoredDocument } from '../api/documents';
import type { People } from '../people';
import { newId, type Account } from '../store';
import type { Seeding } from './index';

/** What lies in server/documents/: pages, words, pictures of its first pages. */
const FILES = {
  'linear-algebra.pdf': [8, 1265, 8],
  'derivatives.pdf': [2, 313, 1],
  'constitutional-law.pdf': [3, 332, 3],
  'vocabulary.pdf': [3, 388, 3],
  'probability.pdf': [2, 336, 2],
  'csharp.pdf': [2, 188, 2],
  'pendulum.docx': [2, 402],
  'scheduling.docx': [2, 371],
  'macroeconomics.pptx': [6],
  'modern-history.pptx': [5],
  'averages.xlsx': [],
  'revision-plan.xls': [],
} satisfies Record<string, number[]>;

interface Draft {
  file: keyof typeof FILES;
  by: keyof People;
  title: string;
  title_i18n?: Record<string, string>;
  description?: string;
  category: string;
  /** Only for the uploader's school. */
  own?: boolean;
  price?: number;
  downloads?: number;
  file_name?: string;
  status?: number;
  audit_reason?: string;
  /** Lin has it already. */
  paid?: boolean;
}

/** The newest first; each is a day or two older than the one before. */
const DRAFTS: Draft[] = [
  { file: 'derivatives.pdf', by: 'zhou', title: '导数公式与求导法则速查', description: '考前一页纸，附 12 道常见题', category: 'notes', price: 0, downloads: 2318 },
  { file: 'linear-algebra.pdf', by: 'xu', title: '线代期末复习笔记：从行列式到二次型，附三年真题思路', description: '按章整理，例题都写了步骤。最后一页是近三年期末大题的思路，先自己做一遍再看。', category: 'notes', own: true, downloads: 742 },
  { file: 'macroeconomics.pptx', by: 'jin', title: '宏观经济学第三讲：总需求与总供给', description: '附课堂练习和答案', category: 'courseware', price: 2, downloads: 316 },
  { file: 'averages.xlsx', by: 'tang', title: '绩点与平均分计算表', title_i18n: {
      'zh-CN': '绩点与平均分计算表', 'zh-TW': '績點與平均分計算表', 'en-US': 'GPA and average calculator', 'ja-JP': 'GPA・平均点計算シート',
      'ko-KR': '평점·평균 계산표', 'fr-FR': 'Calculateur de moyennes et de GPA', 'es-ES': 'Calculadora de notas y promedios' },
    description: '填入学分和成绩，自动算出加权平均', category: 'other', price: 0, downloads: 1094 },
  { file: 'pendulum.docx', by: 'he', title: '单摆测重力加速度', description: '含误差分析', category: 'reports', own: true, downloads: 88 },
  { file: 'csharp.pdf', by: 'jiang', title: 'C# 入门：第一周', description: '从第一个程序到集合，每节都能自己跑一遍', category: 'notes', price: 2, downloads: 205, file_name: 'C#入门.pdf' },
  { file: 'probability.pdf', by: 'lin', title: '概率论公式与常见分布一览', description: '公式、常见分布和两道典型例题', category: 'notes', own: true, status: STATUS.waiting },
  { file: 'scheduling.docx', by: 'lin', title: '操作系统实验报告：四种进程调度算法的比较', description: '有数据表和分析，结论自己再算一遍', category: 'reports', own: true, downloads: 57 },
  { file: 'constitutional-law.pdf', by: 'hugo', title: 'Droit constitutionnel : fiches de révision du premier semestre, avec méthode, plans et sujets tombés', description: 'Trois fiches : notions, régimes, méthode de la dissertation.', category: 'notes', downloads: 131 },
  { file: 'vocabulary.pdf', by: 'wen', title: '英语四级高频词：阅读、听力和写作', description: '每个词都带一个考试里见过的搭配', category: 'exams', price: 0, downloads: 3460 },
  { file: 'revision-plan.xls', by: 'deng', title: '期末六天复习计划', category: 'other', price: 0, downloads: 12 },
  { file: 'linear-algebra.pdf', by: 'zhou', title: '线代 2026 年期末大题精讲', description: '三道大题，每一步扣几分都标出来了', category: 'exams', own: true, price: 10, downloads: 420, paid: true },
  { file: 'modern-history.pptx', by: 'lin', title: '近代史小组展示：洋务运动', description: '第四组的幻灯片，十分钟', category: 'courseware', own: true, status: STATUS.off, downloads: 12 },
  { file: 'vocabulary.pdf', by: 'lin', title: '英语四级词汇表', description: '词汇', category: 'notes', status: STATUS.removed, audit_reason: '介绍太短，看不出内容和适用的考试。补充后可以重新上传。' },
  { file: 'probability.pdf', by: 'lu', title: '概率论与数理统计：考前两页', description: '左边公式，右边什么时候用', category: 'notes', downloads: 263, paid: true },
  { file: 'pendulum.docx', by: 'mei', title: '大学物理实验：用单摆测重力加速度', description: '思考题也写了，数据请换成自己的', category: 'reports', own: true, downloads: 176, paid: true },
  { file: 'linear-algebra.pdf', by: 'qiao', title: '考研线代全程笔记（含七章例题与历年真题思路）', description: '一年的笔记，按考纲整理', category: 'notes', price: 30, downloads: 97 },
  { file: 'averages.xlsx', by: 'freja', title: 'Weighted average calculator', description: 'Type in credits and marks, read your average', category: 'other', price: 0, downloads: 54 },
  { file: 'scheduling.docx', by: 'mei', title: '操作系统实验三：进程调度', description: '四种算法的平均周转时间，附分析', category: 'reports', own: true, price: 2, downloads: 64, paid: true },
  { file: 'macroeconomics.pptx', by: 'fan', title: '经济学通识课件：供给与需求', description: '六页，带一张可以改数字的图', category: 'courseware', downloads: 38 },
  { file: 'derivatives.pdf', by: 'xiao', title: '高等数学（上）求导专题', description: '十二道题，答案在右边一列', category: 'exams', price: 2, downloads: 510 },
  { file: 'csharp.pdf', by: 'mei', title: '程序设计课堂笔记：类与集合', description: '前两周的代码都在里面', category: 'notes', own: true, price: 0, downloads: 0 },
  { file: 'modern-history.pptx', by: 'su', title: '中国近现代史纲要 小组展示模板', description: '时间线和讨论题可以直接换', category: 'courseware', price: 0, downloads: 871,
    file_name: `${'中国近现代史纲要小组展示模板含时间线和讨论题'.repeat(4).slice(0, 90)}.pptx` },
  { file: 'revision-plan.xls', by: 'zhou', title: '数学学院期末复习安排', description: '六天，高数和线代排在上午', category: 'other', own: true, price: 0, downloads: 23 },
  { file: 'vocabulary.pdf', by: 'xu', title: '四级作文：能直接用的句子', description: '在最后一页，开头、转折、结尾各两句', category: 'notes', price: 2, downloads: 689 },
  // Other schools' own
  { file: 'constitutional-law.pdf', by: 'claire', title: 'Droit constitutionnel : fiches du cours de Mme Arnaud', description: 'Pour les TD du jeudi', category: 'notes', own: true, downloads: 41 },
  { file: 'macroeconomics.pptx', by: 'hugo', title: 'Économie : offre et demande globales', description: 'Diaporama du troisième cours', category: 'courseware', own: true, price: 2, downloads: 17 },
  { file: 'averages.xlsx', by: 'claire', title: 'Calcul de moyenne, licence de droit', description: 'Coefficients déjà remplis', category: 'other', own: true, price: 0, downloads: 66 },
  { file: 'probability.pdf', by: 'freja', title: 'Probability cheat sheet', description: 'Two pages for the exam in January', category: 'notes', own: true, downloads: 9 },
  { file: 'vocabulary.pdf', by: 'fan', title: '青岚师大英语学习小组词汇', description: '每周一页', category: 'notes', own: true, downloads: 35 },
  { file: 'pendulum.docx', by: 'lu', title: '物理实验一报告（电子工程学院）', description: '数据和误差分析', category: 'reports', own: true, downloads: 28 },
  { file: 'csharp.pdf', by: 'tang', title: '给设计学院的编程第一课', description: '不用基础', category: 'notes', own: true, price: 0, downloads: 19 },
  { file: 'linear-algebra.pdf', by: 'qiao', title: '海洋学院线性代数答疑记录', description: '助教答疑时常问的题', category: 'notes', own: true, downloads: 72 },
];

const DAY = 86_400_000;

export function seedDocuments({ data, today, people, bench }: Seeding) {
  const kept = keptDocuments(data);
  const daysAgo = (days: number) => new Date(today.getTime() - days * DAY);

  DRAFTS.forEach(({ by, own, price = 5, downloads = 0, paid, status = STATUS.published, ...draft }, place) => {
    const owner = people[by];
    kept.documents.push({
      ...described(draft.file),
      file_name: draft.file_name ?? `${draft.title}.${draft.file.split('.')[1]}`,
      description: '',
      ...draft,
      _id: newId(),
      ownerId: owner._id,
      schoolId: own ? owner.school_id : '',
      schoolName: own ? owner.school_name : '',
      create_time: daysAgo(place * 1.7 + 0.4).toISOString(),
      price,
      download_count: downloads,
      status,
      reviewedAt: today.getTime() + DAY,
      paidBy: paid ? [people.lin._id] : [],
    });
  });

  addPoints(kept.documents, people.lin);
  addComments(kept.documents);

  function addPoints(documents: StoredDocument[], lin: Account) {
    const known = (title: string) => documents.find((one) => one.title.startsWith(title))!;
    const gone = (title: string): StoredDocument => ({ ...documents[0], _id: newId(), title });
    const changes: [reason: number, amount: number, document: StoredDocument][] = [
      [REASON.passed, 10, known('操作系统实验报告')],
      [REASON.download, -10, known('线代 2026')],
      [REASON.download, -2, known('操作系统实验三')],
      [REASON.rejected, 0, known('英语四级词汇表')],
      [REASON.passed, 10, known('近代史小组展示')],
      [REASON.download, -5, known('大学物理实验')],
      [REASON.download, -5, known('概率论与数理统计')],
      // Those of last year are no longer on the shelf.
      ...['高等数学上册错题整理', '新生英语分级考试范围', '程序设计期中样卷', '计算机导论笔记', '离散数学第一章', '大学语文作文提纲', '体育理论题库', '军事理论要点', '高数极限专题', '线代第一次小测']
        .map((title): [number, number, StoredDocument] => [REASON.download, -5, gone(title)]),
      ...['高等数学（上）期中复习', '程序设计基础课堂笔记', '英语听力场景词', '大学物理公式表', '新生选课经验', '校园卡办事清单', '图书馆检索入门']
        .map((title): [number, number, StoredDocument] => [REASON.upload, 10, gone(title)]),
    ];
    // Written down from the oldest on, as they happened.
    changes.forEach((_, place) => {
      const [reason, amount, document] = changes[changes.length - 1 - place];
      addEntry(data, lin._id, reason, amount, document, daysAgo((changes.length - place) * 2.3));
    });
  }

  function addComments(documents: StoredDocument[]) {
    const readers = [people.deng, people.jiang, people.mei, people.he, people.zhou, people.lin];
    const say = (document: StoredDocument, texts: readonly string[]) =>
      texts.forEach((content, place) =>
        kept.comments.push({
          _id: newId(),
          documentId: document._id,
          accountId: readers[place % readers.length]._id,
          content,
          create_time: new Date(today.getTime() - (place * 7 + 1) * 1_740_000).toISOString(),
          publicAt: 0,
        }),
      );
    say(documents[1], Array.from({ length: 45 }, (_, place) => REMARKS[place % REMARKS.length]));
    say(documents[0], ['第二页的第九题刚好考到了，谢谢！', '打印出来贴在桌上了。', '能不能也整理一份积分公式？']);
    say(documents[8], ['Merci, le tableau des régimes m’a sauvée.']);
  }

  if (!bench) return;
  for (let place = 0; place < 1000; place++) {
    const one = kept.documents[place % DRAFTS.length];
    const copy = { ...one, _id: newId(), title: `${place + 1} ${one.title}`, schoolId: '', schoolName: '', status: STATUS.published };
    kept.documents.push({ ...copy, title_i18n: undefined, create_time: daysAgo(60 + place / 10).toISOString() });
  }
}

const REMARKS = [
  '例题的步骤很清楚，第二章看完终于会求逆了。',
  '考前一晚看了一遍，大题真的出了带参数的方程组。',
  '第六章 P 的列要和 Λ 的顺序一致，我就错在这里。',
  '有没有第五章的更多练习？',
  '“早点睡”说得对。',
  '请问正交化那一步，两个向量谁先谁后都可以吗？',
  '都可以，结果不一样，但都对。',
  '比我自己的笔记整齐多了。',
  '行列式那张表抄了三遍，记住了。',
];

const read = new Map<string, { file_size: number; hash: string }>();

function described(file: keyof typeof FILES) {
  if (!read.has(file)) {
    const bytes = readFileSync(join(__dirname, '..', 'documents', file));
    read.set(file, { file_size: bytes.length, hash: createHash('sha256').update(bytes).digest('hex') });
  }
  const [page_count, word_count, previews = 0] = FILES[file] as number[];
  const [name, ext] = file.split('.');
  return { ...read.get(file)!, ext, page_count, word_count, previews: Array.from({ length: previews }, (_, place) => `${name}-${place + 1}.webp`) };
}
