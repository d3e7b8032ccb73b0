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
  ['[已调课]', 1],
  ['[이동됨]', 1],
  ['[Movida]', 1],
  ['[振替済み]', 2],
  ['[Rescheduled]', 2],
])('%s takes %i of the lines of a card', (label, lines) => expect(countLabelLines(label)).toBe(lines));
