import { schoolsApi, type EducationalSystem } from '@/api/schools';
import { userApi, type UserProfile } from '@/api/user';
import { stored } from '@/utils/storage/stored';
import { getReferencedId } from '@/utils/timetable/rows';

/** Where an import comes from, as far as it is known. The preview remembers some choices for each of these. */
export interface ImportContext {
  userId?: string;
  schoolId?: string;
  /** Only when the school has exactly one system. */
  educationalSystemId?: string;
  educationalSystemUrl?: string;
  /** Periods that the school's timetables always hold empty. */
  suggestedRemovedNodes?: number[];
}

export function parseUrl(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}

/** Two addresses of the same system give the same text. */
export function normalizeEducationalSystemUrl(value: unknown): string {
  const text = String(value ?? '').trim();
  const url = parseUrl(text);
  const address = url ? `${url.protocol}//${url.host}${url.pathname}` : text.split(/[?#]/)[0];
  return address.replace(/\/+$/, '');
}

/** The school's system that an address belongs to. On a host that several share only the exact address tells. */
export function findEducationalSystemByUrl(
  systems: readonly EducationalSystem[],
  url: string,
): EducationalSystem | undefined {
  const address = normalizeEducationalSystemUrl(url);
  if (!address) return undefined;
  const exact = systems.find((system) => normalizeEducationalSystemUrl(system.url) === address);
  if (exact) return exact;
  const origin = originOf(url);
  const neighbours = systems.filter((system) => origin && originOf(system.url) === origin);
  return neighbours.length === 1 ? neighbours[0] : undefined;
}

function originOf(address: string | undefined) {
  const url = parseUrl((address ?? '').trim());
  return url && `${url.protocol}//${url.host}`;
}

export const isSchoolId = (id: string) => /^[0-9a-f]{24}$/i.test(id);

/** Who imports, and from which school and system. Whatever can't be learned is left out. */
export async function loadScheduleImportContext(): Promise<ImportContext> {
  const known = await stored.userInfo.get().catch(() => null);
  let { userId, schoolId } = identify(known);
  if (!userId || !schoolId) {
    const reply = await userApi.getProfile().catch(() => undefined);
    const told = identify(reply?.success ? reply.data : null);
    userId ||= told.userId;
    schoolId ||= told.schoolId;
  }
  const context: ImportContext = { ...(userId && { userId }), ...(schoolId && { schoolId }) };
  if (!isSchoolId(schoolId)) return context;

  const school = await schoolsApi.get(schoolId).catch(() => undefined);
  const systems = school?.data?.educational_systems;
  if (!Array.isArray(systems) || systems.length !== 1) return context;
  const [{ _id, url, removed_schedule_nodes: suggestedRemovedNodes }] = systems;
  return {
    ...context,
    ...(_id && { educationalSystemId: getReferencedId(_id) }),
    ...(url && { educationalSystemUrl: url }),
    ...(suggestedRemovedNodes && { suggestedRemovedNodes }),
  };
}

export function identify(user: UserProfile | null | undefined) {
  const { _id, id, user_id } = (user ?? {}) as UserProfile & { user_id?: string };
  // Old records hold a whole school in place of its id.
  return { userId: getReferencedId(_id ?? id ?? user_id), schoolId: getReferencedId(user?.school_id) };
}
