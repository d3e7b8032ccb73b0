import type { RemoteText } from '@/i18n/remote-text';
import { path } from '@/utils/http/path';
import { request } from '@/utils/http/request';
import type { TimeNode } from './schedule';

/** The class periods of a school's day, as its students share them. */
export interface TimeNodeTemplate {
  _id: string;
  name: string;
  name_i18n?: RemoteText;
  description?: string;
  description_i18n?: RemoteText;
  nodes?: TimeNode[];
  /** The one that most students of the school need. */
  is_default?: boolean;
  /** How often it was applied to a table. */
  usageCount?: number;
}

/** Where a template was applied. */
export interface TimeNodeUse {
  source: 'schedule-import-preview' | 'time-settings';
  tableId?: string;
}

export const timeNodesApi = {
  /** The templates of the student's own school. */
  getMySchoolTimeNodes: () =>
    request.get<TimeNodeTemplate[]>('/api/time-nodes/my-school', { params: { status: 1 } }),
  markTimeNodeUsed: (id: string, use?: TimeNodeUse) =>
    request.post(path`/api/time-nodes/${id}/use`, use ?? {}),
  /** Offers a student's own periods to the school; somebody looks at them first. */
  recommendTimeNode: (template: { name: string; description?: string; nodes: TimeNode[] }) =>
    request.post('/api/time-nodes/recommend', template),
};
