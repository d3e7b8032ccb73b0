import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import axios, { AxiosError } from 'axios';
import { router } from 'expo-router';
import { type QueuedDialog, dismissAndroidAlert, subscribeAndroidAlertQueue } from '@/utils/dialogs';
import { setPrivacyConsentAcceptedAsync } from '@/utils/shell/consent';
import { tellFailure } from '@/utils/shell/tell-failure';
import { stored } from '@/utils/storage/stored';
import { decryptAES, encryptAES } from './cipher';
import { CRYPTO_CONFIG, ENV } from './config';
import { getRequestErrorMessage, request, tokenManager } from './request';
import { saved } from './saved';
import { generateSignature } from './signature';

jest.mock('expo-router', () => {
  const go = jest.fn();
  return { router: { replace: go, navigate: go } };
});
const openScreen = jest.mocked(router.navigate);

interface Received extends Pick<IncomingMessage, 'method' | 'headers'> {
  url: URL;
  body: string;
}

let received: Received[] = [];
let answer: (call: Received, response: ServerResponse) => void;

const reply =
  (status: number, body: object = {}) =>
  (_: unknown, response: ServerResponse) =>
    response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body));

const server = createServer(async (incoming, response) => {
  let body = '';
  for await (const piece of incoming) body += piece;
  const { method, headers } = incoming;
  const call = { method, headers, body, url: new URL(incoming.url ?? '', 'http://test') };
  received.push(call);
  answer(call, response);
});

let dialogs: readonly QueuedDialog[] = [];
subscribeAndroidAlertQueue((queue) => (dialogs = queue));
const closeDialog = () => {
  const [dialog] = dialogs;
  dismissAndroidAlert(dialog.id);
  dialog.buttons[0].onPress?.();
};

beforeAll(async () => {
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));
  ENV.apiBaseUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => {
  server.close();
  server.closeAllConnections();
});

beforeEach(async () => {
  jest.spyOn(console, 'error').mockImplementation();
  received = [];
  answer = reply(200, { success: true });
  openScreen.mockClear();
  await setPrivacyConsentAcceptedAsync();
  await tokenManager.setToken('first');
});
afterEach(() => {
  while (dialogs.length) closeDialog();
  jest.restoreAllMocks();
});

test('nothing tells who calls before the student has agreed', async () => {
  await stored.privacyConsent.remove();
  await request.get('/api/x', { params: { page: 2 } });
  await setPrivacyConsentAcceptedAsync();
  await request.get('/api/x');
  const [before, after] = received;
  expect(before.url.searchParams.get('page')).toBe('2');
  expect(before.url.searchParams.get('_t')).toMatch(/^\d+_\w+$/);
  expect(Object.keys(before.headers).filter((name) => /^x-|authorization/.test(name))).toEqual([]);
  expect(after.headers).toMatchObject({ authorization: 'Bearer first', 'x-device-type': 'android' });
});

test('the token goes to our own server only, and to no free path', async () => {
  const elsewhere = ENV.apiBaseUrl.replace('127.0.0.1', 'localhost');
  await request.get('/api/agreements/type/privacy');
  await request.get(`${elsewhere}/api/x`);
  await request.get(`${ENV.apiBaseUrl}/api/x`);
  expect(received.map((call) => call.headers.authorization)).toEqual([undefined, undefined, 'Bearer first']);
});

test('what an old record holds as null, and a gap in a list, reach no screen', async () => {
  answer = reply(200, { success: true, message: null, data: [null, { _id: 'a', email: null, images: [{ url: null }, null], likes: 0, note: '' }] });
  expect(await request.get('/api/x')).toStrictEqual({
    success: true,
    data: [{ _id: 'a', images: [{}], likes: 0, note: '' }],
  });
});

test('a secret body travels enciphered and signed, and so does its reply', async () => {
  answer = reply(200, { encrypted: true, data: encryptAES({ success: true, data: '课表' }, CRYPTO_CONFIG) });
  const result = await request.delete('/api/user/account', { data: { code: '123456' }, encrypt: true });
  expect(result).toEqual({ success: true, data: '课表' });

  const [{ method = '', url, headers, body }] = received;
  const envelope = JSON.parse(body);
  expect(decryptAES(envelope.data, CRYPTO_CONFIG)).toEqual({ code: '123456' });
  expect(headers['x-encrypted-request']).toBe('true');
  const signed = {
    method,
    path: url.pathname,
    timestamp: String(headers['x-timestamp']),
    nonce: String(headers['x-nonce']),
    body: envelope,
  };
  expect(headers['x-signature']).toBe(generateSignature(signed, CRYPTO_CONFIG.signKey));
});

test('an expired session ends once, and takes with it what belongs to the account', async () => {
  await stored.userInfo.set({ nickname: 'Lin' });
  await stored.scheduleTableList.set([]);
  await stored.currentTableId.set('t1');
  await stored.languageMode.set('fr-FR');
  answer = reply(401);
  const calls = await Promise.allSettled([request.get('/api/a'), request.get('/api/b')]);
  expect(calls).toMatchObject([{ reason: { response: { status: 401 } } }, { status: 'rejected' }]);

  expect(openScreen.mock.calls).toEqual([['/login?then=back']]);
  expect(dialogs).toMatchObject([{ title: 'Info', message: 'Session expired. Please sign in again.' }]);
  const left = [stored.token, stored.userInfo, stored.scheduleTableList, stored.currentTableId, stored.languageMode];
  expect(await Promise.all(left.map((slot) => slot.get()))).toEqual([null, null, null, null, 'fr-FR']);
});

test.each([
  ['the same student', [{ _id: 'lin' }, { _id: 'lin' }], true],
  ['another student', [{ _id: 'lin' }, { _id: 'noor' }], false],
  ['a student whom the phone didn’t know', [undefined, undefined], false],
])('after a session has ended, %s finds the open pages as they were: %j', async (_, [before, after], finds) => {
  if (before) await stored.userInfo.set(before);
  answer = reply(401);
  await expect(request.post('/api/x', {})).rejects.toThrow();
  // Whoever goes back and tries as a guest is asked to sign in once more.
  await expect(request.post('/api/x', {})).rejects.toThrow();
  expect(await tokenManager.setToken('next', after)).toBe(finds);
});

test('who signs in while another student still is finds nothing of theirs', async () => {
  await stored.userInfo.set({ _id: 'lin' });
  await stored.currentTableId.set('t1');
  await tokenManager.setToken('next', { _id: 'noor' });
  expect([await tokenManager.getToken(), await stored.currentTableId.get()]).toEqual(['next', null]);
});

test.each([
  ['an expired session', 'first', 401, {}],
  ['a guest', '', 401, {}],
  ['a closed account', 'first', 403, { errorCode: 'ACCOUNT_CLOSED', message: 'Closed' }],
])('news of %s from before the last sign-in changes nothing', async (_, token, status, body) => {
  await (token ? tokenManager.setToken(token) : tokenManager.removeToken());
  answer = async (call, response) => {
    await tokenManager.setToken('second');
    reply(status, body)(call, response);
  };
  await expect(request.get('/api/x')).rejects.toThrow();
  expect(await tokenManager.getToken()).toBe('second');
  expect([openScreen.mock.calls, dialogs]).toEqual([[], []]);
});

test.each([
  ['401', 401, {}],
  ['closed account', 403, { errorCode: 'ACCOUNT_DISABLED', message: 'Disabled' }],
])('the %s of a call that never carries the session can’t end it', async (_, status, body) => {
  answer = reply(status, body);
  await expect(request.post('/api/login/email')).rejects.toThrow();
  expect([await tokenManager.getToken(), openScreen.mock.calls, dialogs]).toEqual(['first', [], []]);
});

test('a call that brings its own session leaves the phone’s alone', async () => {
  await tokenManager.setToken('mine');
  answer = reply(401);
  await expect(request.get('/api/x', { headers: { Authorization: 'Bearer other' } })).rejects.toThrow();
  expect(received[0].headers.authorization).toBe('Bearer other');
  expect(await tokenManager.getToken()).toBe('mine');
  expect([openScreen.mock.calls, dialogs]).toEqual([[], []]);
});

test('an account that was closed is told once for each session', async () => {
  answer = reply(403, { errorCode: 'ACCOUNT_DISABLED', message: 'Disabled' });
  const calls = () => Promise.allSettled([request.get('/api/a'), request.get('/api/b')]);
  await calls();
  expect(openScreen).toHaveBeenCalledTimes(1);
  expect(dialogs).toMatchObject([{ message: 'Disabled' }]);
  await tokenManager.setToken('again');
  await calls();
  expect(openScreen).toHaveBeenCalledTimes(2);
});

test.each([
  [403, { errorCode: 'SCHOOL_NOT_SELECTED', message: 'School' }, 'School'],
  [403, { errorCode: 'ADMIN_REQUIRED', message: 'Admin' }, 'You do not have permission to perform this action.'],
  [404, { message: 'Gone' }, 'Gone'],
  [429, {}, 'Too many requests. Please try again later.'],
  [500, { errorMessage: '无效的ID', message: 'Other' }, 'Invalid ID'],
  [502, {}, 'Server error. Please try again later.'],
])('a %i with %j is told by the screen alone', async (status, body, words) => {
  answer = reply(status, body);
  const error = await request.get('/api/x').catch((failure) => failure);
  expect(dialogs).toEqual([]);
  tellFailure(error);
  tellFailure(error);
  expect(dialogs.map((dialog) => dialog.message)).toEqual([words]);
});

test.each(['no', 'yes'])('a "%s" that comes after its student has signed out is told to nobody else', async (word) => {
  answer = async (call, response) => {
    await tokenManager.removeToken();
    reply(200, { success: word === 'yes', message: 'Busy' })(call, response);
  };
  tellFailure(await saved(request.put('/api/x', {})).catch((error) => error));
  expect(dialogs).toEqual([]);
});

test('a server that takes too long is told apart, also on a phone, where it looks like a lost connection', async () => {
  let late: ServerResponse | undefined;
  answer = (_, response) => (late = response);
  await expect(request.get('/api/x', { timeout: 20 })).rejects.toMatchObject({ code: 'ECONNABORTED' });
  late?.end();

  const lost = new AxiosError('Network Error', 'ERR_NETWORK');
  jest.spyOn(axios, 'request').mockImplementationOnce(() => new Promise((_, fail) => setTimeout(fail, 30, lost)));
  await expect(request.get('/api/x', { timeout: 20 })).rejects.toMatchObject({ code: 'ECONNABORTED' });
});

test('a refusal is a failure, whatever its status', async () => {
  for (const status of [200, 400]) {
    answer = reply(status, { success: false, errorMessage: ' ', message: '无效的ID' });
    const failure = await saved(request.put('/api/x', { a: 1 })).catch((error) => error);
    expect(getRequestErrorMessage(failure, 'Failed')).toBe('Invalid ID');
  }
  answer = reply(500);
  const failure = await request.get('/api/x').catch((error) => error);
  expect(getRequestErrorMessage(failure, 'Failed')).toBe('Failed');
});

const page = (status: number) => (_: unknown, response: ServerResponse) =>
  response.writeHead(status, { 'Content-Type': 'text/html' }).end('<h1>Welcome to the café</h1>');

test.each([
  ['a network’s own page', page(200)],
  ['its refusal of a guest', page(401)],
  ['its word that nothing is there', page(404)],
  ['a list without a reply around it', reply(200, [])],
  ['a reply for another key', reply(200, { encrypted: true, data: encryptAES({ success: true }, { ...CRYPTO_CONFIG, iv: 'another' }) })],
])('%s is no answer, and the student stays signed in', async (_, answering) => {
  answer = answering;
  const noAnswer = { code: 'ERR_NETWORK', response: undefined };
  await expect(request.get('/api/x')).rejects.toMatchObject(noAnswer);
  await expect(request.postWithSSE('/api/x', {}, () => {})).rejects.toMatchObject(noAnswer);
  expect([openScreen.mock.calls, await tokenManager.getToken()]).toEqual([[], 'first']);
});

test('a page with news of the server’s own trouble is told as such', async () => {
  answer = page(502);
  const trouble = { message: 'Server error. Please try again later.', response: { status: 502 } };
  await expect(request.get('/api/x')).rejects.toMatchObject(trouble);
  await expect(request.postWithSSE('/api/x')).rejects.toMatchObject(trouble);
});

test('a file’s text is an answer where one was asked for', async () => {
  answer = (_, response) => response.end('BEGIN:VCALENDAR');
  expect(await request.get('/api/x', { responseType: 'text' })).toBe('BEGIN:VCALENDAR');
  answer = reply(200, { success: false });
  await expect(saved(request.get('/api/x', { responseType: 'text' }))).rejects.toThrow();
});

describe('a streamed reply', () => {
  const frames = [
    'event: start\ndata: {}\n\n',
    ': still here\n\n',
    'event: content_delta\ndata: {"chunk":""}\n\n',
    'event: content_delta\ndata: {"chunk":"高数"}\n\n',
    'event: progress\ndata: not json\n\n',
    'event: partial_result\ndata: {"courses":[1]}\n\n',
    'event: complete\ndata: {"success":true,"data":1}\n\n',
    'event: complete\ndata: {"success":true,"data":2}\n\n',
  ].join('');

  const stream = (text: string, pieceSize: number) => async (_: unknown, response: ServerResponse) => {
    response.writeHead(200, { 'Content-Type': 'text/event-stream' });
    const bytes = Buffer.from(text);
    for (let at = 0; at < bytes.length; at += pieceSize) {
      response.write(bytes.subarray(at, at + pieceSize));
      await new Promise(setImmediate);
    }
    response.end();
  };

  test.each([1, 7, 10_000])('is read whole from pieces of %i bytes', async (pieceSize) => {
    answer = stream(frames, pieceSize);
    const events: unknown[] = [];
    const result = await request.postWithSSE('/api/parse/course-html', { html: '<p>' }, (...event) => {
      events.push(event);
    });
    expect(result).toEqual({ success: true, data: 2 });
    expect(events).toEqual([
      ['start', {}],
      ['content_delta', { chunk: '高数' }],
      ['partial_result', { courses: [1] }],
    ]);
    expect(received[0]).toMatchObject({ body: '{"html":"<p>"}', headers: { authorization: 'Bearer first' } });
  });

  test.each([
    ['an error', 'event: error\ndata: {"message":"Unreadable"}\n\nevent: complete\ndata: {}\n\n', 'Unreadable'],
    ['no result', 'event: start\ndata: {}\n\n', 'incomplete'],
    ['a result cut short', 'event: complete\ndata: {"success":true}', 'incomplete'],
  ])('fails when it ends in %s', async (_, text, message) => {
    answer = stream(text, 10_000);
    await expect(request.postWithSSE('/api/parse/x', {}, () => {})).rejects.toThrow(message);
  });

  test('can be refused before it begins', async () => {
    answer = reply(401, { message: 'Unauthorized' });
    await expect(request.postWithSSE('/api/parse/x', {}, () => {})).rejects.toMatchObject({
      response: { status: 401 },
    });
    expect(openScreen).toHaveBeenCalledWith('/login?then=back');
    expect(await tokenManager.getToken()).toBe(null);
  });
});
