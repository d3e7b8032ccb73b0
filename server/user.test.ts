import { schoolByName } from './schools';
import { startServer } from './start';

test('after a free first choice, a student may move to another school three times a calendar year', async () => {
  let today = new Date(2026, 11, 31, 12);
  const server = await startServer({ now: () => today });
  const headers = { Authorization: `Bearer ${server.signIn('noor@example.edu')}`, 'Content-Type': 'application/json' };
  const choose = async (school_name: string) => {
    const body = JSON.stringify({ school_name, school_id: schoolByName(school_name)!._id });
    const reply = await fetch(`${server.url}/api/user/profile`, { method: 'PUT', headers, body });
    const { success, data } = (await reply.json()) as { success: boolean; data?: Record<string, unknown> };
    return success && data?.school_info_changes_remaining;
  };

  const left = [];
  for (const name of ['燕台大学', '麓风大学', '麓风大学', '楚泽大学', '燕台大学', '秦原大学']) left.push(await choose(name));
  expect(left).toEqual([3, 2, 2, 1, 0, false]);

  today = new Date(2027, 0, 1, 12);
  expect(await choose('秦原大学')).toBe(2);
  await server.close();
});
