import { startServer, type LocalServer } from '@/server/start';
import { subscribeAndroidAlertQueue } from '@/utils/dialogs';
import { ENV } from '@/utils/http/config';
import { tokenManager } from '@/utils/http/session';
import { stored } from '@/utils/storage/stored';
import { newCourseForm } from './course-form';
import { finishCourses } from './unfinished-courses';

let server: LocalServer;
beforeAll(async () => {
  server = await startServer();
  ENV.apiBaseUrl = server.url;
  await stored.privacyConsent.set('1');
  await tokenManager.setToken(server.signIn('lin@example.edu'));
});
afterAll(() => server.close());

test('who signs in while another student’s courses are still sent neither sends the rest nor hears of it', async () => {
  const { _id: tableId } = server.data.tables[0];
  const params = { tableId, tableName: '', maxWeeks: 16 };
  const courses = ['Pottery', 'Chess'].map((courseName) => ({ params, tableId, form: { ...newCourseForm({}, 16), courseName } }));
  await stored.unsent.set({ student: '', tables: {}, courses });

  server.faults.add({ path: '/api/schedule', times: 1, delay: 300 });
  const finished = finishCourses();
  await new Promise((sent) => setTimeout(sent, 100));
  await tokenManager.removeToken();
  await tokenManager.setToken(server.signIn('claire@example.edu'));
  await finished;
  subscribeAndroidAlertQueue((dialogs) => expect(dialogs).toEqual([]))();
});
