import { readAnyTable } from './timetable';

/** A week as the schools' systems draw it, with `cell` on Monday. */
const week = (cell: string, row = '第1-2节') => `<table>
  <tr><th>节次</th>${[...'一二三四五六日'].map((day) => `<th>星期${day}</th>`).join('')}</tr>
  <tr><th>${row}</th><td>${cell}</td></tr></table>`;

/** Each class as one line: name, teacher, room, day, periods and weeks, ODD or EVEN. */
const read = (page: string) =>
  readAnyTable(page).meetings.map((one) =>
    [
      one.courseName,
      one.teacher,
      one.room,
      `${one.day}: ${one.startNode}+${one.step}`,
      `${one.startWeek}-${one.endWeek}${['', ' ODD', ' EVEN'][one.type]}`,
    ].join(', '),
  );

const ALGEBRA = '线性代数, 王蕾, 教二101, 1: 1+2, 1-8';
const PHYSICS = '大学物理, 刘建国, 理科楼A201, 1: 1+2, 9-16';

test.each([
  ['an empty line between two courses', '线性代数<br>1-8周<br>王蕾<br>教二101<br><br>大学物理<br>9-16周<br>刘建国<br>理科楼A201', [ALGEBRA, PHYSICS]],
  ['a stroke between them', '线性代数<br>王蕾<br>1-8周<br>教二101<br>------------<br>大学物理<br>刘建国<br>9-16周<br>理科楼A201', [ALGEBRA, PHYSICS]],
  ['nothing between them', '线性代数<br>王蕾<br>1-8周<br>教二101<br>大学物理<br>刘建国<br>9-16周<br>理科楼A201', [ALGEBRA, PHYSICS]],
  ['a line for each', '线性代数(1-8周) 王蕾 教二101<br>大学物理(9-16周) 刘建国 理科楼A201', [ALGEBRA, PHYSICS]],
  ['a table for each', '<table><tr><td>线性代数</td></tr><tr><td>王蕾</td></tr><tr><td>1-8周 </td></tr><tr><td>教二101</td></tr></table>', [ALGEBRA]],
  ['one course that changes its room', '线性代数<br>1-8周<br>教二101<br>9-16周<br>教二305', ['线性代数, , 教二101, 1: 1+2, 1-8', '线性代数, , 教二305, 1: 1+2, 9-16']],
])('a cell with %s is read whole', (_, cell, lessons) => expect(read(week(cell))).toEqual(lessons));

test.each([
  ['1-16周[单周]', '1-16 ODD'],
  ['单周 1-15周', '1-15 ODD'],
  ['1-16(单周)', '1-16 ODD'],
  ['周一第1,2节{第2-16周|双周}', '2-16 EVEN'],
  ['第1周-第9周', '1-9'],
])('the weeks %s', (weeks, told) => expect(read(week(`军事理论<br>${weeks}`))).toEqual([`军事理论, , , 1: 1+2, ${told}`]));

test.each([
  ['第1,2节', '1+2'],
  ['上午 第二大节', '3+2'],
  ['第二大节（03,04小节）', '3+2'],
  ['第十一节', '11+1'],
  ['5 14:00-14:45', '5+1'],
])('the periods %s', (row, periods) => expect(read(week('军事理论<br>1-8周', row))).toEqual([`军事理论, , , 1: ${periods}, 1-8`]));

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
