import { markSyllables } from './syllables';

test.each([
  ['Droit constitutionnel', 'Droit cons-ti-tu-tion-nel'],
  ['Histoire économique', 'His-toire éco-no-mique'],
  ['Mathematics II', 'Ma-the-ma-tics II'],
  ['Software', 'Soft-ware'],
  ['Python程序设计', 'Python程序设计'],
])('%s may be divided as %s', (name, divided) => {
  expect(markSyllables(name).replaceAll('\u00ad', '-')).toBe(divided);
});
