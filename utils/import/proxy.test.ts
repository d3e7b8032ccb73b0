import { PRACTICE } from '@/server/api/schools';
import { startServer, type LocalServer } from '@/server/start';
import { ENV } from '@/utils/http/config';
import { handleLoadStart } from './browsing';
import { syncWebViewProxy } from './proxy';
import { createWebImport, loadUrl } from './web-import';

let server: LocalServer;
beforeAll(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
  const rule = { success: true, data: { type: 'html', code: 'valley:proxy' } };
  server.faults.add({ path: '/api/parse-rules', status: 200, body: rule });
});
afterAll(() => server.close());

/** A phone whose proxy writes down what is asked of it, and starts when told. */
function phoneWithProxy() {
  const log: string[] = [];
  const starts: ((fails?: Error) => void)[] = [];
  const startWebViewRequestProxyAsync = () =>
    new Promise((done, fail) => {
      const leaseId = `lease ${starts.length + 1}`;
      log.push(`start ${leaseId}`);
      starts.push((error) => (error ? fail(error) : done({ leaseId })));
    });
  const stopWebViewRequestProxyAsync = async (leaseId: string) => void log.push(`stop ${leaseId}`);
  const modules = { WebViewRequestProxyModule: { startWebViewRequestProxyAsync, stopWebViewRequestProxyAsync } };
  Object.assign(globalThis, { ExpoDomWebView: {}, expo: { modules } });
  return { log, starts };
}

function openScreen() {
  const screen = createWebImport('schedule');
  const proxyContext = { schoolId: PRACTICE.html._id, educationalSystemUrl: '', educationalSystemId: '' };
  screen.state.set({ proxyContext });
  return screen;
}

const until = async (isSo: () => boolean) => {
  while (!isSo()) await new Promise((done) => setTimeout(done, 5));
};

test('a proxy that arrives after the student has left is given back before the next one starts', async () => {
  const { log, starts } = phoneWithProxy();
  const screen = openScreen();
  const leave = syncWebViewProxy(screen);
  await until(() => starts.length === 1);
  leave();
  syncWebViewProxy(screen);
  starts[0]();
  await until(() => starts.length === 2);
  expect(screen.state.get().webViewProxyState).toBe('starting');
  starts[1]();
  await until(() => screen.state.get().webViewProxyState === 'ready');
  expect(log).toEqual(['start lease 1', 'stop lease 1', 'start lease 2']);
});

test('the page waits when the proxy refuses, and the student reads why', async () => {
  const { starts } = phoneWithProxy();
  const screen = openScreen();
  loadUrl(screen, 'https://jw.school.example');
  handleLoadStart(screen, { loading: true });
  syncWebViewProxy(screen);
  await until(() => starts.length === 1);
  starts[0](new Error('No port is free'));
  await until(() => screen.state.get().webViewProxyState !== 'starting');
  expect(screen.state.get()).toMatchObject({ webViewProxyState: 'error', proxyError: 'No port is free' });
  // Otherwise another try would show the page before its proxy stands.
  expect(screen.state.get().place).toMatchObject({ loadStarted: false });
});
