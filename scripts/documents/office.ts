import { Document, HeadingLevel, Packer, Paragraph, Table, TableCell, TableRow, TextRun, WidthType } from 'docx';
import PptxGenJS from 'pptxgenjs';
import { utils, write } from '@e965/xlsx';

const FONT = 'Noto Sans CJK SC';

/** A line that begins with "# " is a heading; a list of lines is a table, its cells divided by " | ". */
type Block = string | string[];

const PENDULUM: Block[] = [
  '用单摆测重力加速度',
  '# 目的',
  '用单摆的周期求当地的重力加速度，并估计误差。',
  '# 原理',
  '摆角小于 5° 时，T ＝ 2π√(L / g)，所以 g ＝ 4π²L / T²。画出 T² 和 L 的关系，直线的斜率 k 给出 g ＝ 4π² / k。',
  '# 数据',
  ['摆长 L / m | 30 次全振动 / s | 周期 T / s | T² / s²', '0.600 | 46.7 | 1.557 | 2.42', '0.700 | 50.4 | 1.680 | 2.82', '0.800 | 53.9 | 1.797 | 3.23', '0.900 | 57.1 | 1.903 | 3.62', '1.000 | 60.2 | 2.007 | 4.03'],
  '# 结果',
  '斜率 k ＝ 4.03 s²/m，g ＝ 9.80 m/s²。当地的值是 9.79 m/s²，相差 0.1%。',
  '# 误差从哪里来',
  '按表早晚各差约 0.1 s，所以数 30 次而不是 1 次；摆长要量到小球中心；摆角大了，周期会变长。',
  '# 思考题',
  '从最低点开始计时更准，因为小球在那里最快，经过的那一刻最清楚。',
];

const SCHEDULING: Block[] = [
  '操作系统实验报告：四种进程调度算法的比较',
  '# 任务',
  '五个进程同时在等待，用四种算法各排一次，比较平均周转时间。',
  ['进程 | 到达 / ms | 需要 / ms | 优先级', 'P1 | 0 | 8 | 3', 'P2 | 1 | 4 | 1', 'P3 | 2 | 9 | 4', 'P4 | 3 | 5 | 2', 'P5 | 4 | 2 | 5'],
  '# 结果',
  ['算法 | 平均周转 / ms | 平均等待 / ms', '先来先服务 | 17.0 | 11.4', '短作业优先 | 13.8 | 8.2', '优先级 | 16.2 | 10.6', '时间片轮转（3 ms） | 20.2 | 14.6'],
  '# 分析',
  '短作业优先的平均值最小，但 P3 一直排在最后。轮转的平均值最大，不过每个进程都很快得到第一次回应，适合有人在等的系统。',
  '# 踩过的坑',
  '同一时刻到达的进程先入队，再放回时间片用完的那个。顺序反了，结果就不一样。',
];

async function wordFile(blocks: Block[]): Promise<Uint8Array> {
  const text = (content: string, size: number, bold = false) => new TextRun({ text: content, size, bold, font: FONT });
  const children = blocks.map((block, place) => {
    if (typeof block !== 'string') {
      return new Table({
        width: { size: 100, type: WidthType.PERCENTAGE },
        rows: block.map(
          (row, line) =>
            new TableRow({
              children: row.split(' | ').map((cell) => new TableCell({ children: [new Paragraph({ children: [text(cell, 21, line === 0)] })] })),
            }),
        ),
      });
    }
    if (place === 0) return new Paragraph({ heading: HeadingLevel.TITLE, children: [text(block, 36, true)] });
    const heading = block.startsWith('# ');
    return new Paragraph({
      heading: heading ? HeadingLevel.HEADING_1 : undefined,
      spacing: { before: heading ? 280 : 80, after: 120, line: 340 },
      children: [text(heading ? block.slice(2) : block, heading ? 28 : 22, heading)],
    });
  });
  return Packer.toBuffer(new Document({ sections: [{ children }] }));
}

interface Slide {
  title: string;
  lines?: string[];
  /** Output at each price level: demand, then supply. */
  curves?: boolean;
}

const MACRO: Slide[] = [
  { title: '宏观经济学 第三讲\n总需求与总供给', lines: ['为什么价格和产出会一起变'] },
  { title: '总需求曲线为什么向下', lines: ['物价低，手里的钱更值钱，多消费', '利率随之下降，多投资', '本国商品更便宜，多出口'] },
  { title: '总供给：短期和长期', lines: ['短期：工资来不及调整，物价高时多生产', '长期：产出由人口、资本和技术决定，是一条竖线'] },
  { title: '画在一起', curves: true },
  { title: '课堂练习', lines: ['油价突然上涨，短期内物价和产出怎么变？', '政府多修铁路，哪条曲线移动？', '答案：物价升、产出降；先是总需求，建成后还有长期总供给'] },
  { title: '带走三句话', lines: ['先问是哪条曲线动', '再问往哪边动', '最后分短期和长期'] },
];

const HISTORY: Slide[] = [
  { title: '近代史小组展示\n洋务运动', lines: ['第四组，十分钟'] },
  { title: '时间线', lines: ['1861　总理衙门设立，开始办新式军工', '1865　江南制造总局', '1872　首批幼童留学；轮船招商局', '1894　甲午战争，北洋海军覆没'] },
  { title: '做成了什么', lines: ['第一批近代工厂和船队', '翻译馆和新式学堂', '电报线和第一条自建铁路'] },
  { title: '为什么没有成功', lines: ['只学技术，不改制度', '官办企业亏了有人补，没有人算成本', '各省各办各的'] },
  { title: '讨论', lines: ['如果先改教育，会不会不一样？', '今天的哪件事让你想到它？'] },
];

async function slides(content: Slide[]): Promise<Uint8Array> {
  const deck = new PptxGenJS();
  deck.layout = 'LAYOUT_WIDE';
  content.forEach(({ title, lines = [], curves }, place) => {
    const slide = deck.addSlide();
    const isFirst = place === 0;
    slide.background = { color: isFirst ? '1F3F86' : 'FFFFFF' };
    const colour = isFirst ? 'FFFFFF' : '1D2433';
    slide.addText(title, { x: 0.8, y: isFirst ? 2 : 0.5, w: 11.7, h: isFirst ? 2 : 1, fontSize: isFirst ? 44 : 32, bold: true, color: colour, fontFace: FONT });
    if (lines.length) {
      const text = lines.map((line) => ({ text: line, options: { bullet: !isFirst, breakLine: true, paraSpaceAfter: 14 } }));
      slide.addText(text, { x: 0.8, y: isFirst ? 4.3 : 1.8, w: 11.7, h: isFirst ? 1 : 4.6, valign: 'top', fontSize: 24, color: colour, fontFace: FONT });
    }
    if (curves) {
      const labels = ['80', '90', '100', '110', '120'];
      const series = [{ name: '总需求', labels, values: [130, 115, 100, 85, 70] }, { name: '短期总供给', labels, values: [70, 85, 100, 115, 130] }];
      slide.addChart('line', series, { x: 0.8, y: 1.6, w: 11.7, h: 5.2, showLegend: true, legendPos: 'b', showCatAxisTitle: true, catAxisTitle: '物价', showValAxisTitle: true, valAxisTitle: '产出', chartColors: ['1677FF', 'E5484D'] });
    }
  });
  return (await deck.write({ outputType: 'nodebuffer', compression: true })) as Uint8Array;
}

type Cell = string | number | { f: string; t: 'n'; v: number };

const GRADES: [name: string, credits: number, score: number][] = [['高等数学（上）', 5, 86], ['线性代数', 3, 91], ['程序设计基础', 3, 94], ['大学英语（一）', 2, 82], ['思想道德与法治', 3, 88], ['体育（一）', 1, 90]];
const last = GRADES.length + 1;
const credits = GRADES.reduce((sum, [, credit]) => sum + credit, 0);
const weighted = GRADES.reduce((sum, [, credit, score]) => sum + credit * score, 0) / credits;

const AVERAGES: Cell[][] = [
  ['课程', '学分', '成绩', '绩点'],
  ...GRADES.map(([name, credit, score], place): Cell[] => [name, credit, score, { f: `MAX(0,(C${place + 2}-50)/10)`, t: 'n', v: (score - 50) / 10 }]),
  [],
  ['加权平均分', '', { f: `SUMPRODUCT(B2:B${last},C2:C${last})/SUM(B2:B${last})`, t: 'n', v: weighted }],
  ['平均绩点', '', { f: `SUMPRODUCT(B2:B${last},D2:D${last})/SUM(B2:B${last})`, t: 'n', v: (weighted - 50) / 10 }],
  ['把自己的课程和成绩填进去，平均分会自动更新。'],
];

const REVISION: Cell[][] = [
  ['日期', '上午', '下午', '晚上', '完成'],
  ['第 1 天', '高数 第一、二章', '线代 第一章', '英语 单词 50 个', ''],
  ['第 2 天', '高数 第三章', '线代 第二章', '英语 听力一套', ''],
  ['第 3 天', '高数 习题', '线代 第三、四章', '物理 公式表', ''],
  ['第 4 天', '高数 真题一套', '线代 真题一套', '看错题', ''],
  ['第 5 天', '物理 实验题', '英语 作文两篇', '早点休息', ''],
  ['第 6 天', '错题再做一遍', '每科一页总结', '准备文具和证件', ''],
];

function sheet(rows: Cell[][], name: string, bookType: 'xlsx' | 'biff8'): Uint8Array {
  const content = utils.aoa_to_sheet(rows);
  content['!cols'] = rows[0].map((_, place) => ({ wch: place ? 16 : 20 }));
  return write({ SheetNames: [name], Sheets: { [name]: content } }, { type: 'buffer', bookType, compression: true });
}

/** The documents that office programs open, by their file names. */
export const makeOfficeFiles = async (): Promise<Record<string, Uint8Array>> => ({
  'pendulum.docx': await wordFile(PENDULUM),
  'scheduling.docx': await wordFile(SCHEDULING),
  'macroeconomics.pptx': await slides(MACRO),
  'modern-history.pptx': await slides(HISTORY),
  'averages.xlsx': sheet(AVERAGES, '平均分', 'xlsx'),
  'revision-plan.xls': sheet(REVISION, '复习计划', 'biff8'),
});
