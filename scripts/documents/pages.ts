/** The printed documents, page by page, as HTML. */
export interface Printed {
  /** Names the file in server/documents/. */
  name: string;
  language: 'zh' | 'fr';
  pages: string[];
  /** How many of its pages can be looked at before the download. */
  previews: number;
}

const fraction = (top: string, bottom: string) => `<span class="fraction"><span>${top}</span><span>${bottom}</span></span>`;

/** "1 2; 3 4" */
const matrix = (rows: string, kind = 'matrix') =>
  `<table class="${kind}">${rows
    .split(';')
    .map((row) => `<tr>${row.trim().split(/\s+/).map((cell) => `<td>${cell}</td>`).join('')}</tr>`)
    .join('')}</table>`;
const determinant = (rows: string) => matrix(rows, 'matrix determinant');

/** "a | b" a row; the first one heads the columns. */
const table = (...rows: string[]) =>
  `<table class="grid">${rows
    .map((row, place) => {
      const cell = place ? 'td' : 'th';
      return `<tr>${row.split(' | ').map((text) => `<${cell}>${text}</${cell}>`).join('')}</tr>`;
    })
    .join('')}</table>`;

const list = (...items: string[]) => `<ol>${items.map((item) => `<li>${item}</li>`).join('')}</ol>`;
const example = (...lines: string[]) => `<div class="example">${lines.map((line) => `<div>${line}</div>`).join('')}</div>`;
const formula = (text: string) => `<div class="formula">${text}</div>`;

const linearAlgebra = [
  `<h1>第一章　行列式</h1>
  <h2>一、怎样算得快</h2>
  ${list('二阶：主对角线减副对角线。', '三阶：先找 0 多的行或列，再按它展开。', '四阶以上：用行变换化成上三角，对角线相乘。')}
  <h2>二、变换时怎么变</h2>
  ${table('变换 | 行列式', '交换两行 | 变号', '某行乘 k | 乘 k', '某行的 k 倍加到另一行 | 不变', '转置 | 不变')}
  <h2>三、例题</h2>
  ${example(`${determinant('1 2 3; 2 5 7; 3 7 12')} ＝ ${determinant('1 2 3; 0 1 1; 0 1 3')} ＝ ${determinant('1 2 3; 0 1 1; 0 0 2')} ＝ 2`, '第二、三行先减去第一行的 2 倍和 3 倍，第三行再减第二行。')}
  <h2>四、容易丢分的地方</h2>
  ${list('|kA| ＝ k<sup>n</sup>|A|，不是 k|A|。', '|A ＋ B| 一般不等于 |A| ＋ |B|。', '代数余子式带符号 (−1)<sup>i＋j</sup>。')}`,
  `<h1>第二章　矩阵与线性方程组</h1>
  <h2>一、什么时候可逆</h2>
  <p>方阵 A 可逆 ⟺ |A| ≠ 0 ⟺ r(A) ＝ n ⟺ 各列线性无关。</p>
  ${formula(`${matrix('a b; c d')}<sup>−1</sup> ＝ ${fraction('1', 'ad − bc')} ${matrix('d −b; −c a')}`)}
  <h2>二、例题：求逆矩阵</h2>
  <p>把 (A | E) 作行变换，左边变成 E 时，右边就是 A<sup>−1</sup>。</p>
  ${example(`${matrix('1 2 1 0; 3 5 0 1')} → ${matrix('1 2 1 0; 0 −1 −3 1')}`, `→ ${matrix('1 0 −5 2; 0 1 3 −1')}`)}
  <h2>三、方程组有几个解</h2>
  ${table('情形 | 解的个数', 'r(A) &lt; r(A, b) | 无解', 'r(A) ＝ r(A, b) ＝ n | 唯一解', 'r(A) ＝ r(A, b) &lt; n | 无穷多解')}
  <h2>四、容易丢分的地方</h2>
  ${list('(AB)<sup>−1</sup> ＝ B<sup>−1</sup>A<sup>−1</sup>，顺序要反过来。', '只作行变换，不能中途换成列变换。', '最后把两个矩阵乘一遍，看是不是 E。')}`,
  `<h1>第三章　向量组的线性相关性</h1>
  <h2>一、判断方法</h2>
  ${list('把向量排成矩阵的列，求秩。', '秩等于向量个数：无关；小于：相关。', '向量比维数多，一定相关。')}
  <h2>二、极大无关组</h2>
  <p>只作行变换化成阶梯形，主元所在的列，对应<b>原来的</b>那几个向量。</p>
  ${example(`α₁ ＝ (1, 2, 1)，α₂ ＝ (2, 4, 2)，α₃ ＝ (0, 1, 3)`, `${matrix('1 2 0; 2 4 1; 1 2 3')} → ${matrix('1 2 0; 0 0 1; 0 0 0')}`, '主元在第一、三列，所以 α₁、α₃ 是一个极大无关组，α₂ ＝ 2α₁。')}
  <h2>三、常考的说法</h2>
  ${table('说法 | 对错', '部分相关，则整体相关 | 对', '整体无关，则部分无关 | 对', '两两无关，则整体无关 | 错')}`,
  `<h1>第四章　齐次与非齐次方程组</h1>
  <h2>一、解的结构</h2>
  ${formula('非齐次通解 ＝ 一个特解 ＋ 齐次通解')}
  <p>基础解系含有 n − r(A) 个向量。写之前先数一数，少一个就丢一半的分。</p>
  <h2>二、例题</h2>
  ${example('x₁ ＋ x₂ ＋ x₃ ＝ 3，　x₁ ＋ 2x₂ ＋ 3x₃ ＝ 6', `${matrix('1 1 1 3; 1 2 3 6')} → ${matrix('1 0 −1 0; 0 1 2 3')}`, '令 x₃ ＝ t，得 x ＝ (0, 3, 0) ＋ t(1, −2, 1)。')}
  <h2>三、带参数的题</h2>
  ${list('先算 |A| ＝ 0 时的参数值。', '每个值代回去，单独讨论秩。', '最后写清三种情况，不要只写算出来的那种。')}`,
  `<h1>第五章　特征值与特征向量</h1>
  <h2>一、三步</h2>
  ${list('解 |λE − A| ＝ 0，得到特征值。', '每个 λ 代入 (λE − A)x ＝ 0，求基础解系。', '检查：特征值之和等于迹，之积等于 |A|。')}
  <h2>二、例题</h2>
  ${example(`A ＝ ${matrix('4 1; 2 3')}，　λ² − 7λ ＋ 10 ＝ 0，　λ ＝ 2, 5`, 'λ ＝ 2：x ＝ (1, −2)；　λ ＝ 5：x ＝ (1, 1)', '验证：2 ＋ 5 ＝ 4 ＋ 3，2 × 5 ＝ 12 − 2。')}
  <h2>三、跟着变的特征值</h2>
  ${table('矩阵 | 特征值', 'A² | λ²', 'A<sup>−1</sup> | 1 / λ', 'A ＋ kE | λ ＋ k', 'A* | |A| / λ')}`,
  `<h1>第六章　相似对角化</h1>
  <h2>一、什么时候可以</h2>
  <p>n 阶方阵能对角化 ⟺ 有 n 个线性无关的特征向量。特征值各不相同时一定可以；有重根时，看 n − r(λE − A) 是不是等于重数。</p>
  <h2>二、用它算高次幂</h2>
  ${formula('A ＝ PΛP<sup>−1</sup>，　A<sup>k</sup> ＝ PΛ<sup>k</sup>P<sup>−1</sup>')}
  ${example(`P ＝ ${matrix('1 1; −2 1')}，　Λ ＝ ${matrix('2 0; 0 5')}`, `P 的列和 Λ 的对角线要按同一顺序排。`)}
  <h2>三、实对称矩阵</h2>
  ${list('一定可以对角化。', '不同特征值的特征向量互相正交。', '同一特征值里的要自己正交化，再单位化。')}`,
  `<h1>第七章　二次型</h1>
  <h2>一、写出矩阵</h2>
  <p>平方项的系数放对角线，交叉项的系数<b>除以 2</b>，放两边。</p>
  ${example(`f ＝ x₁² ＋ 4x₁x₂ ＋ 3x₂²　对应　${matrix('1 2; 2 3')}`)}
  <h2>二、化成标准形</h2>
  ${table('方法 | 什么时候用', '配方法 | 只要标准形，变量少', '正交变换 | 题目写了“正交”，或要保持长度')}
  <h2>三、判断正定</h2>
  ${list('各阶顺序主子式都大于 0。', '或者特征值都大于 0。', '对角线上有不大于 0 的数，马上可以排除。')}`,
  `<h1>附：三年期末大题的思路</h1>
  <h2>2024　带参数的方程组（15 分）</h2>
  <p>系数行列式等于 (a − 1)²(a ＋ 2)。a ＝ 1 时三个方程相同，无穷多解；a ＝ −2 时秩不等，无解；其余唯一解。</p>
  <h2>2025　已知特征向量求矩阵（12 分）</h2>
  <p>实对称矩阵，给了一个特征向量和三个特征值。先用正交关系求出另外两个，再由 PΛP<sup>T</sup> 得到 A。</p>
  <h2>2026　二次型化标准形（15 分）</h2>
  <p>题目写明用正交变换。特征值 1、1、4，重根的两个特征向量要先正交化，扣分最多的就是这一步。</p>
  <h2>考前一晚</h2>
  ${list('每章的例题盖住答案，自己做一遍。', '公式表抄一次，错的地方圈出来。', '早点睡。')}`,
];

const derivatives = [
  `<h1>导数公式与求导法则速查</h1>
  <h2>一、基本公式</h2>
  ${table('函数 | 导数 | 函数 | 导数', 'C | 0 | x<sup>n</sup> | nx<sup>n−1</sup>', 'sin x | cos x | cos x | −sin x', 'tan x | sec² x | cot x | −csc² x', 'e<sup>x</sup> | e<sup>x</sup> | a<sup>x</sup> | a<sup>x</sup> ln a', 'ln x | 1 / x | log<sub>a</sub> x | 1 / (x ln a)', 'arcsin x | 1 / √(1 − x²) | arctan x | 1 / (1 ＋ x²)')}
  <h2>二、四则与复合</h2>
  ${formula(`(uv)′ ＝ u′v ＋ uv′　　　(${fraction('u', 'v')})′ ＝ ${fraction('u′v − uv′', 'v²')}`)}
  ${formula('[f(g(x))]′ ＝ f′(g(x)) · g′(x)')}
  <h2>三、看到什么用什么</h2>
  ${table('样子 | 方法', '连乘、连除、开方 | 先取对数', 'x 的指数里还有 x | 写成 e 的指数', 'x 和 y 混在一起 | 两边对 x 求导', 'x、y 都由 t 给出 | dy/dt 除以 dx/dt')}`,
  `<h1>十二道常见题</h1>
  ${table('题目 | 答案', 'y ＝ x² sin x | 2x sin x ＋ x² cos x', 'y ＝ ln(1 ＋ x²) | 2x / (1 ＋ x²)', 'y ＝ e<sup>−x²</sup> | −2x e<sup>−x²</sup>', 'y ＝ x / (1 ＋ x) | 1 / (1 ＋ x)²', 'y ＝ √(1 ＋ 2x) | 1 / √(1 ＋ 2x)', 'y ＝ sin³ x | 3 sin² x cos x', 'y ＝ x<sup>x</sup> | x<sup>x</sup>(ln x ＋ 1)', 'y ＝ arctan(1 / x) | −1 / (1 ＋ x²)', 'x² ＋ y² ＝ 25 | y′ ＝ −x / y', 'x ＝ t²，y ＝ t³ | 3t / 2', 'y ＝ ln(sin x) | cot x', 'y ＝ x ln x，求 y″ | 1 / x')}
  <h2>检查一遍</h2>
  ${list('复合函数有没有漏乘里面的导数？', '商的求导，分子的减号顺序对不对？', '隐函数求导，y 的每一项都乘了 y′ 吗？')}
  <svg viewBox="0 0 600 150" class="curve"><path d="M20 130H580M300 10V145" stroke="#9aa4b5"/><path d="M90 20Q300 240 510 20" fill="none" stroke="#1677ff" stroke-width="3"/><path d="M300 130L520 -6" stroke="#e5484d" stroke-width="2"/><circle cx="405" cy="83" r="5" fill="#e5484d"/><text x="420" y="96">斜率就是导数</text></svg>`,
];

const law = [
  `<h1>Droit constitutionnel</h1><p class="under">Fiches de révision, premier semestre</p>
  <h2>1. La Constitution</h2>
  <p>Elle organise les pouvoirs et garantit les droits. Au sens <b>matériel</b>, c’est son contenu ; au sens <b>formel</b>, c’est sa place au sommet et la procédure qui la protège.</p>
  ${table('Constitution souple | Constitution rigide', 'Révisée comme une loi | Révisée par une procédure spéciale', 'Usages, textes épars | Texte unique, le plus souvent')}
  <h2>2. La séparation des pouvoirs</h2>
  ${table('Pouvoir | Fonction | Organe', 'Législatif | Voter la loi | Parlement', 'Exécutif | L’appliquer | Gouvernement', 'Judiciaire | Trancher les litiges | Juges')}
  <p>Séparation <b>souple</b> : les pouvoirs collaborent et peuvent se renverser. Séparation <b>stricte</b> : chacun reste à sa place jusqu’au terme de son mandat.</p>
  <h2>À retenir</h2>
  ${list('Définir avant de comparer.', 'Citer un exemple pour chaque régime.', 'Ne pas confondre l’État et le gouvernement.')}`,
  `<h1>Les régimes politiques</h1>
  ${table(' | Parlementaire | Présidentiel', 'Chef du gouvernement | Responsable devant le Parlement | Aussi chef de l’État', 'Dissolution | Possible | Impossible', 'Motion de censure | Possible | Impossible', 'Stabilité | Dépend de la majorité | Mandats fixes')}
  <h2>L’État unitaire et l’État fédéral</h2>
  <p>Dans l’État <b>unitaire</b>, une seule source de lois ; les collectivités s’administrent sous contrôle. Dans l’État <b>fédéral</b>, les États membres ont leur constitution et participent aux décisions communes.</p>
  <h2>La souveraineté</h2>
  ${example('Nationale : elle appartient à la nation, que des représentants font parler. Le mandat est libre.', 'Populaire : elle appartient à chaque citoyen. Le référendum en découle.')}
  <h2>Les modes de scrutin</h2>
  ${table('Majoritaire | Proportionnel', 'Majorités nettes | Représentation fidèle', 'Petits partis écartés | Coalitions fréquentes')}`,
  `<h1>Méthode : la dissertation</h1>
  <h2>Avant d’écrire (1 h)</h2>
  ${list('Définir chaque mot du sujet.', 'Noter tout, puis regrouper.', 'Formuler la question à laquelle le plan répond.')}
  <h2>Le plan</h2>
  ${example('I. Un principe affirmé — A. son origine — B. sa garantie', 'II. Un principe aménagé — A. ses limites — B. son avenir')}
  <h2>Sujets tombés</h2>
  ${list('La séparation des pouvoirs est-elle encore une réalité ?', 'La loi exprime-t-elle toujours la volonté générale ?', 'Faut-il préférer le scrutin proportionnel ?')}
  <h2>L’introduction en cinq phrases</h2>
  <p>Une accroche, la définition des termes, le contexte, la question, l’annonce du plan. Une phrase chacune suffit.</p>`,
];

const words = (...rows: string[]) => table('单词 | 意思 | 考试里常见的搭配', ...rows);

const vocabulary = [
  `<h1>英语四级高频词：阅读</h1>
  ${words('approach | 方法；接近 | a new approach to learning', 'benefit | 益处；受益 | benefit from practice', 'concern | 关心；担忧 | growing concern about health', 'decline | 下降；谢绝 | a sharp decline in sales', 'emerge | 出现 | emerge from the data', 'factor | 因素 | a key factor in success', 'generate | 产生 | generate electricity', 'impact | 影响 | have an impact on', 'maintain | 保持；主张 | maintain a balance', 'obtain | 获得 | obtain a degree', 'potential | 潜在的 | potential risks', 'require | 需要 | require attention', 'significant | 重要的 | a significant difference', 'tend | 倾向 | tend to agree')}
  <h2>做题</h2><p>先看题目里的名词和数字，回原文找到那一句，再看选项换了哪些词。</p>`,
  `<h1>英语四级高频词：听力</h1>
  ${words('available | 有空的；可得到的 | Is this seat available?', 'appointment | 预约 | make an appointment', 'assignment | 作业 | hand in the assignment', 'deadline | 截止日期 | meet the deadline', 'deposit | 押金 | pay a deposit', 'extend | 延长 | extend my stay', 'insurance | 保险 | travel insurance', 'postpone | 推迟 | postpone the meeting', 'refund | 退款 | ask for a refund', 'schedule | 时间表 | ahead of schedule', 'shortage | 短缺 | a shortage of staff', 'transfer | 转移；换乘 | transfer to another bus')}
  <h2>听到这些词，答案就在后面</h2>
  <p>but · however · actually · in fact · the reason is · what matters is</p>`,
  `<h1>写作：能直接用的句子</h1>
  <h2>开头</h2>${list('It is widely believed that … , yet few people ask why.', 'The chart shows that the number of … has doubled in ten years.')}
  <h2>举例</h2>${list('Take my own university as an example.', 'A case in point is the library, where …')}
  <h2>转折</h2>${list('This does not mean, however, that …', 'Useful as it is, … has its limits.')}
  <h2>结尾</h2>${list('Only in this way can we …', 'It is time that we took … seriously.')}
  <h2>三个常见错误</h2>${table('错 | 对', 'Although … but … | Although … , …', 'more and more popular than before | more popular than before', 'discuss about it | discuss it')}`,
];

const probability = [
  `<h1>概率论公式与常见分布一览</h1>
  <h2>一、事件</h2>
  ${formula('P(A ∪ B) ＝ P(A) ＋ P(B) − P(AB)')}
  ${formula(`P(A | B) ＝ ${fraction('P(AB)', 'P(B)')}　　　P(B<sub>i</sub> | A) ＝ ${fraction('P(B<sub>i</sub>) P(A | B<sub>i</sub>)', 'Σ P(B<sub>j</sub>) P(A | B<sub>j</sub>)')}`)}
  <h2>二、常见分布</h2>
  ${table('分布 | 期望 | 方差 | 什么时候用', '二项 B(n, p) | np | np(1 − p) | n 次里成功几次', '泊松 P(λ) | λ | λ | 一段时间里来几个', '均匀 U(a, b) | (a ＋ b) / 2 | (b − a)² / 12 | 处处一样可能', '指数 E(λ) | 1 / λ | 1 / λ² | 等多久', '正态 N(μ, σ²) | μ | σ² | 很多小影响加起来')}
  <h2>三、期望与方差</h2>
  ${list('E(aX ＋ b) ＝ aE(X) ＋ b，不需要独立。', 'D(aX ＋ b) ＝ a²D(X)，b 不见了。', 'D(X ＋ Y) ＝ D(X) ＋ D(Y) 只在不相关时成立。')}`,
  `<h1>例题：检查结果是阳性</h1>
  ${example('某病每千人有 1 人得。检查对病人 99% 为阳性，对健康人 2% 为阳性。', `P(病 | 阳) ＝ ${fraction('0.001 × 0.99', '0.001 × 0.99 ＋ 0.999 × 0.02')} ≈ 4.7%`, '原因：健康的人太多，2% 也比病人多得多。')}
  <h2>大题的四步</h2>
  ${list('写出随机变量是什么。', '画出取值范围，二维的一定要画图。', '先求分布函数，再求导得密度。', '检查密度的积分是 1。')}
  <h2>区间估计</h2>
  ${table('求什么 | 已知 | 用', 'μ | σ | 正态分布', 'μ | 不知道 σ | t 分布，自由度 n − 1', 'σ² | — | χ² 分布，自由度 n − 1')}`,
];

const code = (text: string) => `<pre>${text.replaceAll('<', '&lt;')}</pre>`;

const csharp = [
  `<h1>C# 入门：第一周</h1>
  <h2>一、第一个程序</h2>
  ${code('Console.WriteLine("你好，云溪！");\n\nvar name = Console.ReadLine();\nConsole.WriteLine($"欢迎，{name}。");')}
  <h2>二、类型</h2>
  ${table('类型 | 放什么 | 例子', 'int | 整数 | 42', 'double | 小数 | 3.14', 'decimal | 钱 | 9.90m', 'string | 文字 | "线代"', 'bool | 对或错 | true')}
  <h2>三、判断和循环</h2>
  ${code('for (var week = 1; week <= 20; week++)\n{\n    if (week % 2 == 0) continue;\n    Console.WriteLine($"第 {week} 周有实验课");\n}')}`,
  `<h1>类与集合</h1>
  ${code('record Course(string Name, int Credits);\n\nvar courses = new List<Course>\n{\n    new("高等数学", 5),\n    new("程序设计", 3),\n};\n\nvar total = courses.Sum(course => course.Credits);\nConsole.WriteLine($"一共 {total} 学分");')}
  <h2>三种集合</h2>
  ${table('类型 | 特点', 'List&lt;T&gt; | 有顺序，可以重复', 'Dictionary&lt;K, V&gt; | 用钥匙找值', 'HashSet&lt;T&gt; | 不重复，查得快')}
  <h2>练习</h2>${list('算出加权平均分。', '把课程按学分从多到少排列。', '找出名字里有“数学”的课。')}`,
];

export const PRINTED: Printed[] = [
  { name: 'linear-algebra', language: 'zh', pages: linearAlgebra, previews: 8 },
  { name: 'derivatives', language: 'zh', pages: derivatives, previews: 1 },
  { name: 'constitutional-law', language: 'fr', pages: law, previews: 3 },
  { name: 'vocabulary', language: 'zh', pages: vocabulary, previews: 3 },
  { name: 'probability', language: 'zh', pages: probability, previews: 2 },
  { name: 'csharp', language: 'zh', pages: csharp, previews: 2 },
];

export const STYLE = `
  @page { size: 210mm 297mm; margin: 0 }
  * { box-sizing: border-box }
  body { margin: 0; font: 18px/1.7 'Noto Serif CJK SC', serif; color: #1d2433 }
  :lang(fr) body { font-family: 'Liberation Serif', serif }
  section { width: 210mm; height: 297mm; padding: 20mm 20mm; overflow: hidden; break-after: page }
  section:last-child { break-after: auto }
  h1 { margin: 0 0 22px; font-size: 31px; line-height: 1.35 }
  h1::after { content: ''; display: block; width: 80px; height: 3px; margin-top: 12px; background: #1677ff }
  h2 { margin: 22px 0 6px; font-size: 21px }
  p { margin: 6px 0 }
  .under { margin: -12px 0 18px; color: #5b6475 }
  ol { margin: 6px 0; padding-left: 24px }
  .formula { text-align: center; font-size: 20px; margin: 14px 0 }
  .fraction { display: inline-flex; flex-direction: column; vertical-align: middle; text-align: center; line-height: 1.4 }
  .fraction span:first-child { border-bottom: 1px solid; padding: 0 6px }
  .matrix { display: inline-table; vertical-align: middle; margin: 4px; border: solid; border-width: 0 1.5px;
    border-collapse: separate; border-spacing: 0; border-radius: 5px; line-height: 1.5 }
  .determinant { border-radius: 0 }
  .matrix td { min-width: 26px; padding: 0 6px; text-align: center }
  .example { margin: 10px 0; padding: 12px 18px; border-left: 4px solid #1677ff; background: #f2f6ff }
  .grid { width: 100%; margin: 10px 0; border-collapse: collapse }
  .grid th, .grid td { padding: 5px 10px; border: 1px solid #c9d0dc; text-align: center }
  .grid th { background: #edf1f9 }
  .curve { width: 100%; margin-top: 12px; font-size: 14px }
  pre { margin: 10px 0; padding: 14px 18px; border-radius: 6px; background: #f3f5f9; font: 16px/1.6 'DejaVu Sans Mono', 'Noto Sans CJK SC', monospace }`;
