import { path } from '@/utils/http/path';
import { request } from '@/utils/http/request';

/** One of a school's administration systems, each at its own address. */
export interface EducationalSystem {
  _id: string;
  name: string;
  url?: string;
  description?: string;
  parse_rule_code?: string;
  /** Present when grades can be imported from this system. */
  grade_parse_rule_id?: string;
  /** Class periods that its timetables always hold empty. */
  removed_schedule_nodes?: number[];
}

export interface School {
  _id: string;
  name: string;
  province_name?: string;
  city_name?: string;
  educational_systems?: EducationalSystem[];
  /** The address of the only system, from before a school could have several. */
  educational_system_url?: string;
}

/** Stands for students of a training centre or a company, who type its name themselves. */
export const NON_SCHOOL_ID = '000000000000000000000001';

export const schoolsApi = {
  /** A page of the schools whose name holds the text; without a text of all schools. */
  search: (name: string, current: number, pageSize: number) =>
    request.get<School[] | undefined>('/api/schools', {
      params: { current, pageSize, status: 1, name: name || undefined },
    }),
  get: (id: string) => request.get<School>(path`/api/schools/${id}`),
};
