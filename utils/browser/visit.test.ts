import { createVisit, handleNavigation } from './visit';

test.each([
  [' Exam rooms ', 'Exam rooms'],
  ['', 'jw.school.example'],
  // Android's own words for a page without a title.
  ['https://jw.school.example/exams?token=secret', 'jw.school.example'],
  ['jw.school.example', 'jw.school.example'],
])('a page whose title is %j is called %j', (title, name) => {
  const visit = createVisit('https://school.example');
  handleNavigation(visit, { url: 'https://jw.school.example/exams?token=secret', title });
  expect(visit.state.get().pageTitle).toBe(name);
});
