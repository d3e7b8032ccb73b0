import { request } from '@/utils/http/request';
import { path } from '@/utils/http/path';

export interface GradeTerm {
  /** "2025-2026-1" */
  id?: string;
  name?: string;
}

/** Of a course, or of one exam of it. */
export interface GradeScore {
  value?: number;
  /** 100 for a percentage. */
  maximum?: number;
  /** A level or a letter, as the school words it. */
  grade?: string;
  /** As it stood on the page. */
  raw?: string;
  /** "failed", "absent", "incomplete", "ongoing", "withdrawn" or "exempt"; anything else is a plain score. */
  status?: string;
  /** Missing as long as there is no result. */
  passed?: boolean;
  gradePoint?: number;
}

export interface GradeValue {
  raw?: string;
  value?: number;
  /** "percentage" */
  kind?: string;
}

export interface GradeDetailField {
  key?: string;
  label?: string;
  visible?: boolean;
  emphasis?: boolean;
  value?: GradeValue;
  /** Stands in brackets behind the value: its weight, for instance. */
  secondaryValue?: GradeValue;
}

export interface GradeDetailSection {
  key?: string;
  title?: string;
  visible?: boolean;
  fields?: GradeDetailField[];
}

export interface GradeAttempt {
  id?: string;
  nature?: { raw?: string; code?: string };
  score?: GradeScore;
  /** The one that counts. */
  effective?: boolean;
}

export interface GradeCourse {
  sourceId?: string;
  courseCode?: string;
  courseName: string;
  /** As the school words it: compulsory, elective. */
  courseType?: string;
  credits?: number;
  term?: GradeTerm;
  score?: GradeScore;
  assessmentMethod?: { raw?: string };
  detailSections?: GradeDetailSection[];
  attempts?: GradeAttempt[];
  ranking?: { rank?: number; total?: number };
  firstPublishedAt?: string;
  updatedAt?: string;
  remark?: string;
}

export interface GradeRanking {
  /** Among whom: "class", "major", "grade", "college", "school", "course" or "custom". */
  scope?: string;
  rank?: number;
  total?: number;
  /** "gpa", "average-score", "weighted-score", "course-score" or "comprehensive-evaluation" */
  basis?: string;
  /** The student is among the best so many per cent. */
  percentile?: number;
}

export interface GradeSummary {
  /** "term", "year", "cumulative", "major", "degree" or "custom" */
  scope?: string;
  name?: string;
  averageScore?: number;
  gpa?: number;
  gpaMaximum?: number;
  earnedCredits?: number;
  requiredCredits?: number;
  failedCourseCount?: number;
  rankings?: GradeRanking[];
  /** Counts only without `rankings`. */
  ranking?: GradeRanking;
}

/** What the server read from a school's grade page. The app hands it back as it is. */
export interface GradeResult {
  schemaVersion?: string;
  parsedAt?: string;
  /** Missing when the courses belong to several terms. */
  term?: GradeTerm;
  courses?: GradeCourse[];
  summaries?: GradeSummary[];
  warnings?: unknown[];
}

/** A saved result: the grades of one term. */
export interface GradeRecord {
  _id: string;
  term?: GradeTerm;
  parsedAt?: string;
  createTime?: string;
  courseCount?: number;
  gpa?: number;
  gpaMaximum?: number;
  /** Later terms have greater ones: 20251. */
  termSortKey?: number;
  educationalSystemId?: string;
  /** Comes with a single record only. */
  result?: GradeResult;
}

/** What one system of a school tells about all terms together. */
export interface GradeOverview {
  educationalSystemId?: string;
  summaries?: GradeSummary[];
}

const bodyOf = (educationalSystemId: string | undefined) => ({ educational_system_id: educationalSystemId || undefined });

export const gradesApi = {
  getRecords: (current = 1, pageSize = 100) =>
    request.get<GradeRecord[] | undefined, { overviews?: GradeOverview[] }>('/api/grades', {
      params: { current, pageSize },
    }),
  getRecord: (id: string) => request.get<GradeRecord | undefined>(path`/api/grades/${id}`),
  importResult: (result: GradeResult, educationalSystemId?: string) =>
    request.post<{ selectedRecordId?: string; records?: GradeRecord[] }>('/api/grades/import', {
      result,
      ...bodyOf(educationalSystemId),
    }),
  deleteRecord: (id: string) => request.delete(path`/api/grades/${id}`),
  createRecord: (result: GradeResult, educationalSystemId?: string) =>
    request.post('/api/grades', { result, ...bodyOf(educationalSystemId) }),
  createRecords: (results: GradeResult[], educationalSystemId?: string) =>
    request.post('/api/grades/batch', { results, ...bodyOf(educationalSystemId) }),
};
