import { createHash } from 'node:crypto';
import type { DocumentRecord } from '@/api/documents';
import { startServer, type LocalServer } from '../start';

let server: LocalServer;
let minutes = 0;

beforeEach(async () => {
  minutes = 0;
  server = await startServer({ now: () => new Date(Date.UTC(2026, 9, 20, 8, minutes)) });
});
afterEach(() => server.close());

async function ask<Data = undefined>(who: string | null, path: string, body?: object) {
  const token = who && server.signIn(`${who}@example.edu`);
  const reply = await fetch(`${server.url}/api/${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
    body: body && JSON.stringify(body),
  });
  return { status: reply.status, ...((await reply.json()) as { success: boolean; total: number; data: Data }) };
}

const list = (who: string | null, query = '') => ask<DocumentRecord[]>(who, `documents?pageSize=100${query}`);
const pointsOf = async (who: string) => (await ask<{ contribution_points: number }>(who, 'user/profile')).data.contribution_points;

test('a school’s documents exist for its own students; a search reads all languages', async () => {
  expect((await list('lin')).total).toBe(22);
  expect((await list(null)).data.every((one) => one.is_general)).toBe(true);
  expect((await list('lin', '&title=moyennes')).data).toMatchObject([{ title: '绩点与平均分计算表' }]);
  const own = (await list('lin')).data.find((one) => !one.is_general)!;
  expect(await ask('emil', `documents/${own._id}`)).toMatchObject({ status: 404 });
  expect(await ask('emil', `documents/${own._id}/download`, {})).toMatchObject({ status: 404 });
});

test('a document is paid for once, and not without the points', async () => {
  const { data } = await list('lin');
  const priced = (price: number) => data.find((one) => one.display_download_cost === price)!;
  const buy = (who: string, { _id }: DocumentRecord) => ask<{ download_url: string }>(who, `documents/${_id}/download`, {});
  expect(await buy('lin', priced(30))).toMatchObject({ status: 400, code: 'INSUFFICIENT_CONTRIBUTION', current_points: 18, required_points: 30 });
  expect(await buy('lin', priced(5))).toMatchObject({ success: true });
  const { data: grant } = await buy('lin', priced(5));
  expect(await pointsOf('lin')).toBe(13);

  const file = await fetch(grant.download_url);
  expect(Number(file.headers.get('content-length'))).toBe((await file.arrayBuffer()).byteLength);
  minutes = 11;
  expect((await fetch(grant.download_url)).status).toBe(403);
});

test('an upload waits a minute for its review, which earns ten points; the same file is taken once', async () => {
  const bytes = new TextEncoder().encode('%PDF notes');
  const upload = async (who: string, description: string) => {
    const { data: sign } = await ask<Record<string, string>>(who, 'upload/put-sign?type=document&ext=pdf');
    const headers = { Authorization: sign.authorization, 'x-cos-security-token': sign.sessionToken };
    await fetch(`${server.url}/${sign.cosKey}`, { method: 'PUT', headers, body: bytes });
    return ask(who, 'documents', {
      title: 'Notes', description, cos_key: sign.cosKey, file_name: 'notes.pdf', file_size: bytes.length, ext: 'pdf',
      file_hash: createHash('sha256').update(bytes).digest('hex'), category: '课堂笔记', is_general: true, school_id: null,
    });
  };
  expect(await upload('emil', 'short')).toMatchObject({ success: true });
  expect(await upload('emil', 'short')).toMatchObject({ success: true });
  expect(await upload('claire', 'Somebody else’s')).toMatchObject({ success: false });
  expect((await list('claire', '&title=Notes')).total).toBe(0);
  minutes = 2;
  expect(await pointsOf('emil')).toBe(0);
  expect((await ask<DocumentRecord[]>('emil', 'documents/my')).data).toMatchObject([{ status: 3 }]);

  expect(await upload('emil', 'Two pages for the exam')).toMatchObject({ success: true });
  minutes = 4;
  expect(await pointsOf('emil')).toBe(10);
  expect((await list(null, '&title=Notes&category=notes')).total).toBe(1);
});
