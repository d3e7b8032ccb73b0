import { timeNodesApi, type TimeNodeTemplate } from '@/api/time-nodes';
import { saved } from '@/utils/http/saved';
import { beginForAccount } from '@/utils/http/session';
import { offerTemplate, settleImport, type Preview } from './preview';

/** The period times that most students of the school need; nothing when there are none, or nobody can tell. */
export async function findSchoolTimes(): Promise<TimeNodeTemplate | undefined> {
  try {
    const { data } = await saved(timeNodesApi.getMySchoolTimeNodes());
    return Array.isArray(data) ? data.find(({ is_default, nodes }) => is_default && nodes?.length) : undefined;
  } catch (error) {
    console.warn('The import keeps its own period times:', error);
    return undefined;
  }
}

/** On a slow line a student saves before these are there. An import without times would then have the app's usual ones. */
export async function withSchoolTimes(preview: Preview): Promise<Preview> {
  const { timeNodes, scheduleConfig } = settleImport(preview).timetable;
  const hasTimes = [timeNodes, scheduleConfig?.timeNodes].some((nodes) => nodes?.length);
  const template = hasTimes ? undefined : await findSchoolTimes().finally(beginForAccount());
  return template ? offerTemplate(preview, template) : preview;
}
