import { countLabelLines, getCourseTextLineLimits } from './text-lines';

// At the usual text sizes a name line is 15 high, a room or teacher line 11.
test.each([
  [118, 'room and teacher', { nameLines: 3, roomLines: 3, teacherLines: 3 }],
  [58, 'room and teacher', { nameLines: 1, roomLines: 1, teacherLines: 2 }],
  [58, 'room and teacher of another week', { nameLines: 1, roomLines: 1, teacherLines: 1 }],
  [58, 'room', { nameLines: 2, roomLines: 2, teacherLines: 0 }],
  [58, 'name', { nameLines: 3, roomLines: 0, teacherLines: 0 }],
  [20, 'room and teacher', { nameLines: 1, roomLines: 0, teacherLines: 0 }],
  [178, 'room', { nameLines: 7, roomLines: 6, teacherLines: 0 }],
])('a card %i high with %s', (height, texts, limits) => {
  expect(
    getCourseTextLineLimits({
      height,
      nameLineHeight: 15,
      roomLineHeight: 11,
      teacherLineHeight: 11,
      hasRoom: texts.includes('room'),
      hasTeacher: texts.includes('teacher'),
      notCurrentWeek: texts.includes('another week'),
    }),
  ).toEqual(limits);
});

test.each([
  [58, true, false, 15, 2, 1],
  [58, false, false, 15, 3, 0],
  [58, true, true, 15, 1, 1],
  [118, true, false, 15, 4, 4],
  [118, false, false, 15, 7, 0],
  [118, true, true, 15, 3, 3],
  [118, true, false, 18, 4, 3],
])('with more air, a card %i high (room %s, other week %s) with lines of %i', (height, hasRoom, notCurrentWeek, line, nameLines, roomLines) => {
  const card = { height, hasRoom, notCurrentWeek, nameLineHeight: line, roomLineHeight: 11, teacherLineHeight: 11, hasTeacher: false };
  expect(getCourseTextLineLimits({ ...card, padding: 8, gap: 4 })).toMatchObject({ nameLines, roomLines });
});

test.each([
  ['[已调课]', 1],
  ['[이동됨]', 1],
  ['[Movida]', 1],
  ['[振替済み]', 2],
  ['[Rescheduled]', 2],
])('%s takes %i of the lines of a card', (label, lines) => expect(countLabelLines(label)).toBe(lines));
