import { readAnyTable } from './timetable';

const DAYS = [...'一二三四五六日'].map((day) => `<th>星期${day}</th>`).join('');

/** A week as the schools' systems draw it, with `cell` on Monday. */
const week = (cell: string, row = '第1-2节') => `<table>
  <tr><th>节次</th>${DAYS}</tr>
  <tr><th>${row}</th><td>${cell}</td></tr></table>`;

/** Lines of cells, each parted by a stroke. */
const table = (...lines: string[]) =>
  `<table>${lines.map((line) => `<tr><td>${line.replaceAll('|', '</td><td>')}</td></tr>`).join('')}</table>`;

/** Each class as one line: name, teacher, room, day, periods or clock times, and weeks, ODD or EVEN. Then the names of the others. */
function read(page: string) {
  const { meetings, unread } = readAnyTable(page);
  const lines = meetings.map((one) =>
    [
      one.courseName,
      one.teacher,
      one.room,
      `${one.day}: ${one.startTime ? `${one.startTime}-${one.endTime}` : `${one.startNode}+${one.step}`}`,
      `${one.startWeek}-${one.endWeek}${['', ' ODD', ' EVEN'][one.type]}`,
    ].join(', '),
  );
  return [...lines, ...unread];
}

const ALGEBRA = '线性代数, 王蕾, 教二101, 1: 1+2, 1-8';
const PHYSICS = '大学物理, 刘建国, 理科楼A201, 1: 1+2, 9-16';

test.each([
  ['an empty line between two courses', '线性代数<br>1-8周<br>王蕾<br>教二101<br><br>大学物理<br>9-16周<br>刘建国<br>理科楼A201', [ALGEBRA, PHYSICS]],
  ['a stroke between them', '线性代数<br>王蕾<br>1-8周<br>教二101<br>------------<br>大学物理<br>刘建国<br>9-16周<br>理科楼A201', [ALGEBRA, PHYSICS]],
  ['nothing between them', '线性代数<br>王蕾<br>1-8周<br>教二101<br>大学物理<br>刘建国<br>9-16周<br>理科楼A201', [ALGEBRA, PHYSICS]],
  ['a line for each', '线性代数(1-8周) 王蕾 教二101<br>大学物理(9-16周) 刘建国 理科楼A201', [ALGEBRA, PHYSICS]],
  ['a table for each', '<table><tr><td>线性代数</td></tr><tr><td>王蕾</td></tr><tr><td>1-8周 </td></tr><tr><td>教二101</td></tr></table>', [ALGEBRA]],
  ['all of a course in one line', '线性代数/1-8周/教二101/王蕾', [ALGEBRA]],
  ['the school’s own words beside it', '线性代数★<br>(1-2节)1-8周/教二101/王蕾/计科2101;计科2102/考试/每周2节/学分:3.0', [ALGEBRA]],
  ['its number and then its teacher', '线性代数(MATH1002.05) (王蕾)<br>(1-8,教二101)', [ALGEBRA]],
  ['signs between the details', '线性代数◇1-8周◇本部◇教二101◇王蕾◇必修', ['线性代数, 王蕾, 本部 教二101, 1: 1+2, 1-8']],
  ['brackets around each detail', '线性代数[1-8周][王蕾][教二101]', [ALGEBRA]],
  ['two courses in one line', '线性代数(1-8周,教二101,王蕾)、大学物理(9-16周,理科楼A201,刘建国)', [ALGEBRA, PHYSICS]],
  ['a teacher called 周', '线性代数 1-8周 机房2 周杰', ['线性代数, 周杰, 机房2, 1: 1+2, 1-8']],
  ['teachers whose names have signs of rooms', '线性代数(1-8周,房志远,主楼A)<br>大学物理(9-16周,李院生,操场边,21级2班)',
    ['线性代数, 房志远, 主楼A, 1: 1+2, 1-8', '大学物理, 李院生, 操场边, 1: 1+2, 9-16']],
  ['labels', '课程： 线性代数<br>周次: 1-8<br>教师： 王蕾<br>地点： 教二101<br>学分：3', [ALGEBRA]],
  ['the same in short and with all details', '<div>线性代数<br>1-8(周)</div><div>线性代数<br>王蕾<br>1-8(周)[01-02节]<br>教二101</div>', [ALGEBRA]],
  ['two courses that take turns in a room', '数学(单)/音乐(双)<br>A3', ['数学, , A3, 1: 1+2, 1-20 ODD', '音乐, , A3, 1: 1+2, 1-20 EVEN']],
  ['no weeks', '线性代数 A<br>周一鸣<br>主校区 教二101', ['线性代数 A, 周一鸣, 主校区 教二101, 1: 1+2, 1-20']],
  ['weeks that nobody understands', '线性代数(王蕾;前八周;教二101)<br>大学物理(刘建国;后八周)', [ALGEBRA, '大学物理']],
  ['one course that changes its teacher', '线性代数<br>王蕾(1-8周)<br>沈红(9-16周)<br>教二101', [ALGEBRA, '线性代数, 沈红, 教二101, 1: 1+2, 9-16']],
  ['weeks without a word to them', '线性代数<br>王蕾<br>(3 单5-7 9-10,教二101)',
    ['线性代数, 王蕾, 教二101, 1: 1+2, 3-3', '线性代数, 王蕾, 教二101, 1: 1+2, 5-7 ODD', '线性代数, 王蕾, 教二101, 1: 1+2, 9-10']],
  ['a number before the weeks', '线性代数,机房3,1-8周,王蕾', ['线性代数, 王蕾, 机房3, 1: 1+2, 1-8']],
  ['odd weeks in a bracket in a bracket', '线性代数(教二101,王蕾,1-8(单周))', [`${ALGEBRA} ODD`]],
  ['a number of its own before the odd weeks', '大学英语2(单周)<br>体育(3) 双周', ['大学英语2, , , 1: 1+2, 1-20 ODD', '体育(3), , , 1: 1+2, 1-20 EVEN']],
  ['odd weeks before another sign', '线性代数◇1-8周 单◇教二101◇王蕾', [`${ALGEBRA} ODD`]],
  ['commas between the details and no line between two courses', '线性代数,教二101,1-8周,王蕾;大学物理,理科楼A201,9-16周,刘建国', [ALGEBRA, PHYSICS]],
  ['one course that changes its room', '线性代数<br>1-8周<br>教二101<br>9-16周<br>教二305', ['线性代数, , 教二101, 1: 1+2, 1-8', '线性代数, , 教二305, 1: 1+2, 9-16']],
  ['a building before the room’s number', '线性代数<br>外教<br>第 1-8 周<br>5号楼 A座 302', ['线性代数, 外教, 5号楼 A座 302, 1: 1+2, 1-8']],
  ['a letter behind the name, and all of it in one line', '线性代数 A/王蕾/1-8周/教二101', ['线性代数 A, 王蕾, 教二101, 1: 1+2, 1-8']],
  ['how many weeks it takes beside which they are', '金工实习(2周)<br>王蕾<br>7-8周', ['金工实习, 王蕾, , 1: 1+2, 7-8']],
  ['a name that begins like a note', '说明文写作', ['说明文写作, , , 1: 1+2, 1-20']],
  ['a paragraph for each detail but the weeks', '<p>线性代数<br>1-8周</p><p>王蕾</p><p>教二101</p>', [ALGEBRA]],
  ['two teachers in a line', '线性代数<br>王蕾 沈红<br>1-8周', ['线性代数, 王蕾 沈红, , 1: 1+2, 1-8']],
  ['a room without a number', 'Algebra<br>Library<br>Dr Sun', ['Algebra, Dr Sun, Library, 1: 1+2, 1-20']],
])('a cell with %s is read whole', (_, cell, lessons) => expect(read(week(cell))).toEqual(lessons));

test.each([
  ['1-16周[单周]', '1-16 ODD'],
  ['单周 1-15周', '1-15 ODD'],
  ['1-16(单周)', '1-16 ODD'],
  ['周一第1,2节{第2-16周|双周}', '2-16 EVEN'],
  ['第1周-第9周', '1-9'],
  ['１－１６周', '1-16'],
  ['（單週）', '1-20 ODD'],
  ['1-16周/单', '1-16 ODD'],
  ['前八周', '1-8'],
  ['1-16[1-2]', '1-16'],
  ['1-15单[1-2]', '1-15 ODD'],
  ['(双2-16)', '2-16 EVEN'],
  ['1-8w', '1-8'],
  ['1-16([周])[01-02节]', '1-16'],
  ['1-16全周', '1-16'],
  ['第1週〜第8週', '1-8'],
  ['Semaines 1 à 8', '1-8'],
  ['1-8주', '1-8'],
])('the weeks %s', (weeks, told) => expect(read(week(`军事理论<br>${weeks}`))).toEqual([`军事理论, , , 1: 1+2, ${told}`]));

test.each([
  ['第1,2节', '1+2'],
  ['上午 第二大节', '3+2'],
  ['第二大节（03,04小节）', '3+2'],
  ['第一二节', '1+2'],
  ['第三四节', '3+2'],
  ['第十一十二節', '11+2'],
  ['[0102]节', '1+2'],
  ['1月2日', '1+2'],
  ['第十一节', '11+1'],
  ['第五节-第六节', '5+2'],
  ['PM 5', '5+1'],
  ['5 14:00-14:45', '5+1'],
  ['14:00-14:45 5', '5+1'],
  ['下<br>午 5-6', '5+2'],
  ['第<br>3<br>节', '3+1'],
  ['3<br>4', '3+2'],
  ['1.2', '1+2'],
  ['第3.4节', '3+2'],
])('the periods %s', (row, periods) => expect(read(week('军事理论<br>1-8周', row))).toEqual([`军事理论, , , 1: ${periods}, 1-8`]));

test.each([
  ['periods beside the parts of the day, counted anew after noon, and notes', `<table>
    <tr><th colspan="2">时间</th>${DAYS}</tr>
    <tr><th rowspan="2">上午</th><th>1</th><td rowspan="2">线性代数<br>1-8周<br>王蕾<br>教二101</td></tr><tr><th>2</th></tr>
    <tr><th rowspan="2">下午</th><th>1</th><td></td><td>篮球 1-8周</td></tr><tr><th>2</th></tr>
    <tr><td colspan="9">备注：社会实践 17周；毕业设计</td></tr></table><p>其他课程：军事理论</p>`,
    [ALGEBRA, '篮球, , , 2: 3+1, 1-8', '军事理论', '社会实践', '毕业设计']],
  ['two columns of periods, of which the second is more exact', table('||周一|周二|周三', '1|1-2|线性代数', '第二大节|3-4||篮球'), ['线性代数, , , 1: 1+2, 1-20', '篮球, , , 2: 3+2, 1-20']],
  ['a line for name, teacher and room each', table('节次|周一|周二|周三', '1-2|线性代数|篮球', '|王蕾|', '|教二101|', '|1-8周|2-8双周'),
    [ALGEBRA, '篮球, , , 2: 1+2, 2-8 EVEN']],
  ['days at the left', table('|1-2节|3-4节', '周一|线性代数<br>王蕾<br>教二101<br>1-8周|', '周二||篮球{1-8周}', '周三'),
    [ALGEBRA, '篮球, , , 2: 3+2, 1-8']],
  ['clock times only', table('Time|Mon|Tue|Wed', '8:00-9:35|Algebra<br>Room 12<br>Dr Sun<br>Weeks 1-8, 10', '10:00-10:45<br>10:50-11:35||PE (odd weeks)', '2:00-3:35|||Art', '11:00 pm - 12:30 am|||Stars'),
    ['Algebra, Dr Sun, Room 12, 1: 08:00-09:35, 1-8', 'Algebra, Dr Sun, Room 12, 1: 08:00-09:35, 10-10', 'PE, , , 2: 10:00-11:35, 1-20 ODD',
      'Art, , , 3: 14:00-15:35, 1-20', 'Stars, , , 3: 23:00-00:30, 1-20']],
  ['a class told in each of its hours', table('|Mon|Tue|Wed', '11:00 am - 12:00 pm|Chemistry<br>Lab 3', '12:00 - 1:00 pm|Chemistry<br>Lab 3'),
    ['Chemistry, , Lab 3, 1: 11:00-13:00, 1-20']],
  ['rows that only tell when they begin', table('Time|Mon|Tue|Wed', '9 am|Algebra', '10 am|Algebra|PE', '12:00||Art', '1:00|||Choir', '6:00|||Stars'),
    ['Algebra, , , 1: 09:00-11:00, 1-20', 'PE, , , 2: 10:00-11:00, 1-20', 'Art, , , 2: 12:00-13:00, 1-20', 'Choir, , , 3: 13:00-14:00, 1-20',
      'Stars, , , 3: 18:00-19:00, 1-20']],
  ['hours without their minutes, across noon, or with dots', table('|Mon|Tue|Wed', '11-12|Algebra', '12-1||PE') + table('|Mon|Tue|Wed', '8.00-9.30|||Art'),
    ['Algebra, , , 1: 11:00-12:00, 1-20', 'PE, , , 2: 12:00-13:00, 1-20', 'Art, , , 3: 08:00-09:30, 1-20']],
  ['a list with letters for days', table('Course|Days|Time', 'Algebra|MF|9-9:50 am', 'PE|TTh|1-2 pm'),
    ['Algebra, , , 1: 09:00-09:50, 1-20', 'Algebra, , , 5: 09:00-09:50, 1-20', 'PE, , , 2: 13:00-14:00, 1-20', 'PE, , , 4: 13:00-14:00, 1-20']],
  ['a list with letters for days beside the time, or a column for its start and its end',
    table('Course|Days & Times', 'Algebra|MoWe 9:00AM - 9:50AM', 'PE|TR 1:00 PM - 2:15 PM') + table('Module|Day|Start|End', 'Art|Monday|14:00|16:00'),
    ['Algebra, , , 1: 09:00-09:50, 1-20', 'Algebra, , , 3: 09:00-09:50, 1-20', 'PE, , , 2: 13:00-14:15, 1-20', 'PE, , , 4: 13:00-14:15, 1-20',
      'Art, , , 1: 14:00-16:00, 1-20']],
  ['a list with several days in letters', table('Course|Time', 'Algebra|MW 2:00PM-2:50PM, F 9:00AM-9:50AM', 'PE|M 1-2, W 3-4'),
    ['PE, , , 1: 1+2, 1-20', 'PE, , , 3: 3+2, 1-20', 'Algebra, , , 1: 14:00-14:50, 1-20', 'Algebra, , , 3: 14:00-14:50, 1-20', 'Algebra, , , 5: 09:00-09:50, 1-20']],
  ['a list with a column for the campus, and a class twice a week', table('课程|周次|校区|教室|时间', '体育|1-8|东区|操场|周一1-2节,周三3-4节'),
    ['体育, , 东区 操场, 1: 1+2, 1-8', '体育, , 东区 操场, 3: 3+2, 1-8']],
  ['lists with a column for each day', table('Course|M|T|W|Th|F|Time', 'Algebra|X||X|||9:00-9:50') + table('课程|周一|周二|周三|教室', '体育|1-2节||5|操场'),
    ['体育, , 操场, 1: 1+2, 1-20', '体育, , 操场, 3: 5+1, 1-20', 'Algebra, , , 1: 09:00-09:50, 1-20', 'Algebra, , , 3: 09:00-09:50, 1-20']],
  ['a week in French', table('Horaire|Lundi|Mardi|Mercredi', '8h30 - 10h|Algèbre<br>Salle B', '16h à 17h30||Sport'),
    ['Algèbre, , Salle B, 1: 08:30-10:00, 1-20', 'Sport, , , 2: 16:00-17:30, 1-20']],
  ['a week in Japanese', table('|月|火|水', '1限|線形代数<br>102教室', '2限||体育'), ['線形代数, , 102教室, 1: 1+1, 1-20', '体育, , , 2: 2+1, 1-20']],
  ['a list in Spanish, whose days are a list, too', table('Materia|Horario|Aula', 'Cálculo|Lun-Mié-Vie 10:00 a 11:00|5'),
    [1, 3, 5].map((day) => `Cálculo, , 5, ${day}: 10:00-11:00, 1-20`)],
  ['a list with clock times', table('Course|Instructor|Days|Time|Room', 'Algebra|Dr Sun|Mon|9:00-10:30|B12', 'PE|Ms Ito||Tuesday 1:30-3:00 PM, Fri 9:00-10:00|Gym'),
    ['Algebra, Dr Sun, B12, 1: 09:00-10:30, 1-20', 'PE, Ms Ito, Gym, 2: 13:30-15:00, 1-20', 'PE, Ms Ito, Gym, 5: 09:00-10:00, 1-20']],
  ['a list with odd weeks ahead of their day', table('课程|时间', '体育|周一第5节,单周周三第1节', '英语|1-8周 周一第5节<br>单周(1-7) 周三第1节', '音乐|1-8周 一[1-2节]'),
    ['体育, , , 1: 5+1, 1-20', '体育, , , 3: 1+1, 1-20 ODD', '英语, , , 1: 5+1, 1-8', '英语, , , 3: 1+1, 1-7 ODD', '音乐, , , 1: 1+2, 1-8']],
  ['a list with two times and a stroke between them, or without a word for the periods', table('课程|时间', '体育|周一1-2节/周三5节', '英语|每周一[3-4] 1-8周'),
    ['体育, , , 1: 1+2, 1-20', '体育, , , 3: 5+1, 1-20', '英语, , , 1: 3+2, 1-8']],
  ['a list with several days at once', table('课程|时间', '金工实习|周六、日 1-8节', '体育|周一三 第5节', '英语|周二至三 第1节'),
    ['金工实习, , , 6: 1+8, 1-20', '金工实习, , , 7: 1+8, 1-20', '体育, , , 1: 5+1, 1-20', '体育, , , 3: 5+1, 1-20', '英语, , , 2: 1+1, 1-20', '英语, , , 3: 1+1, 1-20']],
  ['the same clock times in a list beside the week', table('课程|时间', '篮球|周一 8:00-8:45') + table('节次|周一|周二|周三', '1|篮球'), ['篮球, , , 1: 1+1, 1-20']],
  ['a list with a column for each part of the time', table('课程号|课程名|教师|周次|星期|节次|节数|教学楼|教室', '9|线性代数|王蕾|1-8|1|1|2|教二|101', '|||10、12-16双|3|5|2|教二|102'),
    ['线性代数, 王蕾, 教二 101, 1: 1+2, 1-8', '线性代数, 王蕾, 教二 102, 3: 5+2, 10-10', '线性代数, 王蕾, 教二 102, 3: 5+2, 12-16 EVEN']],
  ['a list with a column for the first and the last week, and rooms in the order of the times',
    table('课程|开始周|结束周|单双周|上课时间|上课地点', '线性代数|1|8|单周|周一1-2节;周三3-4节|教二101;教二102'),
    ['线性代数, , 教二101, 1: 1+2, 1-8 ODD', '线性代数, , 教二102, 3: 3+2, 1-8 ODD']],
  ['a list with times and rooms in one column', table('課程名稱|授課教師|上課時間地點', '线性代数|王蕾|1-8週 星期一[1-2節] 教二101;單週 星期三 第3節', '英语|李|周一至周二 第5节 1-8周', '体育|李|周五下午'),
    [ALGEBRA, '线性代数, 王蕾, 教二101, 3: 3+1, 1-8 ODD', '英语, 李, , 1: 5+1, 1-8', '英语, 李, , 2: 5+1, 1-8', '体育']],
  ['a weekend school, whose courses tell how long they are', table('节次|周六|周日', '1-4节|线性代数|篮球 周日第1节') + '<p>其他课程：军事训练●李(共2周)</p>',
    ['线性代数, , , 6: 1+4, 1-20', '篮球, , , 7: 1+1, 1-20', '军事训练']],
  ['periods with letters, each told by itself', table('節次|一|二|三', '第4節|线性代数||', '第N節|线性代数||', '第A節|||'), ['线性代数, , , 1: 1+2, 1-20']],
  ['a row for each week', table('周次|星期一|星期二|星期三', '1|内科 1-2节||', '2|内科 1-2节||外科 3-4节'), ['内科, , , 1: 1+2, 1-2', '外科, , , 3: 3+2, 2-2']],
  ['long dates, and times of its own beside those of the rows',
    table('|Monday, September 1|Tuesday, September 2|Wednesday, September 3', '9 a.m.|Algebra<br>9:10 a.m. - 9:50 a.m.<br>Paula Marshall<br>Hall 3||Art', '10 a.m.'),
    ['Algebra, Paula Marshall, Hall 3, 1: 09:10-09:50, 1-20', 'Art, , , 3: 09:00-10:00, 1-20']],
  ['a calendar above, and a paragraph for each course', table('日|一|二|三|四|五|六', '7|8|9|10|11|12|13') + week('<p>线性代数<br>王蕾</p><p>大学物理<br>刘建国</p><p>&nbsp;</p>'),
    ['线性代数, 王蕾, , 1: 1+2, 1-20', '大学物理, 刘建国, , 1: 1+2, 1-20']],
  ['a row of dates, and a note of how long another course takes', table('|周一|周二|周三', '日期|9月1日|9月2日|9月3日', '1-2|体育') + '金工实习 共2周', ['体育, , , 1: 1+2, 1-20']],
  ['a list with a column for the weeks of the whole course', table('课程|起止周|上课时间', '体育|1-16|周一1-2节{1-8周}', '音乐|单周|周二1-2节{1-8周},S201'),
    ['体育, , , 1: 1+2, 1-8', '音乐, , S201, 2: 1+2, 1-8 ODD']],
  ['a list beside the week', table('课程|周次', '篮球|', '军训|') + table('节次|周一|周二|周三', '1|篮球'), ['篮球, , , 1: 1+1, 1-20', '军训']],
  ['lists of marks and exams', table('课程名称|成绩', '线性代数|90') + table('课程名称|考试时间', '线性代数|18周 周一 1-2节'), []],
])('%s', (_, page, lessons) => expect(read(page)).toEqual(lessons));

test.each([
  ['of several periods in a row', ['1-2节 8:00-9:35', '第3节 9:55-10:40', '4-5节 13:30-15:10'],
    ['08:00-08:45', '08:50-09:35', '09:55-10:40', '13:30-14:15', '14:25-15:10']],
  ['after a gap, where the app would take them for the first ones', ['1-2节', '3-4节 9:55-11:30'], []],
])('the period times %s', (_, heads, times) => {
  const { timeNodes } = readAnyTable(table('节次|周一|周二|周三', ...heads.map((head) => `${head}|线性代数||`)));
  expect(timeNodes.map(({ startTime, endTime }) => `${startTime}-${endTime}`)).toEqual(times);
});

test('a page of frames and layout tables tells each class once', () => {
  const cell = '线性代数<br>周一第1,2节{1-8周}<br>王蕾<br>教二101';
  const twice = week(cell, '第1节').replace('</table>', `<tr><th>第2节</th><td>${cell}</td></tr></table>`);
  const page = `<html><frameset cols="200,*"><frame src="menu"><frame src="week"></frameset></html>
<!-- IFRAME CONTENTS -->
<!-- IFRAME 0: src=menu, location=N/A -->
<html><body><table><tr><td>课程</td><td>上课时间</td></tr></table></body></html>
<!-- IFRAME 1: src=week, location=N/A -->
<html><body><table><tr><td>课程 上课时间<table><tr><td>${twice}</td></tr></table></td></tr></table></body></html>`;
  expect(read(page)).toEqual([ALGEBRA]);
});

test('what is not understood is named, and weeks that the page does not count are left out', () => {
  const notes = '<tr><th>备注</th><td colspan="7">社会实践 1-16周</td></tr><tr><th>午休</th><td colspan="7">午餐</td></tr>';
  const reading = readAnyTable(week('形势与政策<br>第五周起每两周一次<br>孙丽').replace('</table>', `${notes}</table>`));
  expect(reading).toMatchObject({ meetings: [], unread: ['形势与政策', '社会实践'] });
  expect(reading).not.toHaveProperty('maxWeek');
});

test('a page doesn’t keep the server busy with a cell of one endless line', () => {
  const { user } = process.cpuUsage();
  for (const trap of ['/', '，(', '1']) {
    const line = trap.repeat(150_000);
    readAnyTable(week(`线性代数${line}1-8周`, line));
  }
  readAnyTable(table('课程|时间', `线性代数|${', M'.repeat(50_000)}.`));
  expect(process.cpuUsage().user - user).toBeLessThan(3_000_000);
});
