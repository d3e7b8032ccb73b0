import type { GradeCourse, GradeTerm } from '@/api/grades';
import { importGrades } from '../api/grades';
import { PRACTICE } from '../api/schools';
import { gradesAround } from '../outside/practice-school/grades';
import { toGradeResult } from '../reading/grades';
import { termAround } from '../term';
import type { Seeding } from './index';

export function seedGrades({ data, today, people: { mei, claire }, bench }: Seeding) {
  const [system] = PRACTICE.script.systems;
  const grades = toGradeResult({ terms: gradesAround(today) }, today);
  importGrades(data, mei, grades, system._id, today);

  const year = Number(termAround(today).schoolYear.slice(0, 4)) - 1;
  importGrades(data, claire, { parsedAt: today.toISOString(), courses: FRENCH.flatMap((term) => term(year)) }, '', today);

  if (!bench) return;
  const courses = Array.from({ length: 300 }, (_, place): GradeCourse => {
    const like = grades.courses![place % grades.courses!.length];
    return { ...like, sourceId: String(place), courseName: `${place + 1} ${like.courseName}` };
  });
  importGrades(data, bench, { parsedAt: today.toISOString(), term: grades.courses![0].term, courses }, system._id, today);
}

const semester =
  (part: 1 | 2, lines: [name: string, kind: string, credits: number, score: number][]) =>
  (year: number): GradeCourse[] => {
    const term: GradeTerm = { id: `${year}-${year + 1}-${part}`, name: `Semestre ${part}, ${year}-${year + 1}` };
    return lines.map(([courseName, courseType, credits, value]) => {
      const passed = value >= 10;
      return {
        courseName,
        courseType,
        credits,
        term,
        score: { value, maximum: 20, raw: String(value).replace('.', ','), passed, ...(!passed && { status: 'failed' }) },
      };
    });
  };

/** Out of 20, and without points. */
const FRENCH = [
  semester(1, [
    ['Introduction générale au droit et aux institutions judiciaires', 'Obligatoire', 6, 13],
    ['Histoire du droit privé de l’Antiquité à la période moderne', 'Obligatoire', 5, 11.5],
    ['Méthodologie des sciences juridiques', 'Travaux dirigés', 3, 12],
    ['Relations internationales', 'Obligatoire', 4, 14],
    ['Anglais juridique', 'Langue', 2, 15.5],
  ]),
  semester(2, [
    ['Introduction au droit constitutionnel et aux institutions politiques', 'Obligatoire', 6, 14.5],
    ['Histoire des institutions politiques de l’Europe contemporaine', 'Obligatoire', 5, 12],
    ['Méthodologie du commentaire d’arrêt', 'Travaux dirigés', 3, 8.5],
    ['Économie politique générale', 'Obligatoire', 5, 15],
    ['Anglais juridique', 'Langue', 2, 16],
  ]),
];
