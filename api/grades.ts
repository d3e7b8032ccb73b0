import { request } from '@/utils/http/request';

export interface GradeTerm {
  id?: string;
  name?: string;
}

/** What the server read from a school's grade page. The app hands it back as it is. */
export interface GradeResult {
  /** Missing when the courses belong to several terms. */
  term?: GradeTerm;
  courses?: { courseName: string; term?: GradeTerm }[];
  summaries?: unknown[];
  warnings?: unknown[];
}

/** A saved result. */
export interface GradeRecord {
  _id: string;
}

export const gradesApi = {
  importResult: (result: GradeResult, educationalSystemId?: string) =>
    request.post<{ selectedRecordId?: string; records?: GradeRecord[] }>('/api/grades/import', {
      result,
      educational_system_id: educationalSystemId || undefined,
    }),
};
