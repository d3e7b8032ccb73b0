import type { Page, Request } from '@playwright/test';
import { THIS_WEEK } from '@/server/term';
import { expect, test } from './app';

const LIN = { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } };

/** A class by what its card tells a screen reader. */
const classAt = (page: Page, course: string, time: string, week = THIS_WEEK) =>
  page.getByRole('button', { name: new RegExp(`^${course}, ${time} .*Week ${week}$`) });

/** Taps the free place on Saturday morning, and then the button that appears there in every week. */
async function addOnSaturday(page: Page) {
  const monday = (await classAt(page, '高等数学', 'Monday 08:00').boundingBox())!;
  const place = [monday.x + 5 * (monday.width + 2) + monday.width / 2, monday.y + 20] as const;
  await page.mouse.click(...place);
  await expect(page.getByRole('button', { name: 'Add Course' })).not.toHaveCount(1);
  await page.mouse.click(...place);
  await expect(page.getByText('Saturday Lesson 1')).toBeVisible();
}

test('a course typed into a free place stands there, in the chosen weeks, until it is deleted', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await addOnSaturday(page);
  await page.getByRole('textbox', { name: 'Course Name' }).fill('Pottery');
  await page.getByRole('textbox', { name: 'Classroom' }).fill('Studio 3');
  await page.getByRole('button', { name: /^Weeks/ }).click();
  await page.getByRole('radio', { name: THIS_WEEK % 2 ? 'Odd Weeks' : 'Even Weeks' }).click();
  await page.getByRole('button', { name: 'Done' }).click();
  await page.getByRole('button', { name: 'Save' }).dblclick();
  await expect(app.dialog).toContainText('Course added');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();
  await expect(classAt(page, 'Pottery', 'Saturday 08:00')).toBeVisible();
  await expect(classAt(page, 'Pottery', 'Saturday 08:00', THIS_WEEK + 1)).toHaveCount(0);
  expect(app.server.data.courses.filter(({ courseName }) => courseName === 'Pottery')).toHaveLength(1);

  await classAt(page, 'Pottery', 'Saturday 08:00').click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByRole('textbox', { name: 'Classroom' })).toHaveValue('Studio 3');
  await page.getByRole('button', { name: 'Delete Course' }).click();
  await app.dialog.getByRole('button', { name: 'Delete' }).click();
  await expect(app.dialog).toContainText('Course deleted');
  await app.dialog.getByRole('button').click();
  await expect(classAt(page, 'Pottery', 'Saturday 08:00')).toHaveCount(0);
});

test('a new course takes the free periods that were marked, also beyond a break', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  const { x, y, width } = (await classAt(page, '程序设计基础', 'Monday 10:00').boundingBox())!;
  // The last period before lunch, on a Sunday, whose handle stands at its left.
  const place = { x: x + 6 * (width + 2) + width / 2, y: y + 90 };
  await page.mouse.click(place.x, place.y);
  await expect(page.getByRole('button', { name: 'Add Course' })).not.toHaveCount(1);
  await app.swipe(...[0, 20, 60, 120].map((down) => ({ x: place.x - width / 2 - 18, y: place.y + down })));
  await expect(page.getByText('Sunday Lesson 4-\u20605')).toBeVisible();
  // The finger hasn't pulled the page along.
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('Sunday Lesson')).toHaveCount(0);
  await expect(page.locator('[aria-hidden][style*="rotate("]')).not.toBeInViewport();
});

test('a course without a time would show nowhere, so it asks for one; a new one is seen, whenever it meets', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await page.getByRole('button', { name: 'Add Course' }).click();
  await page.getByRole('textbox', { name: 'Course Name' }).fill('Pottery');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('at least one time slot');
  expect(app.server.data.courses.some(({ courseName }) => courseName === 'Pottery')).toBe(false);
  await app.dialog.getByRole('button').click();

  // The time that is added meets in the first week alone, so the timetable turns there.
  await page.getByRole('button', { name: /more time slots/ }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await app.dialog.getByRole('button').click();
  await expect(page.getByRole('button', { name: 'Select Week' })).toContainText('Week 1');
  await expect(page.getByRole('button', { name: /Monday 08:00 .*Week 1, 2 courses$/ })).toBeVisible();
});

test('a course can be held in the last period of a long day', async ({ app, page }) => {
  const { tableId } = app.server.data.rules[0];
  const timeNodes = Array.from({ length: 14 }, (_, at) => ({ node: at + 1, startTime: `${at + 8}:00`.padStart(5, '0'), endTime: `${at + 8}:45`.padStart(5, '0') }));
  app.server.data.configs[tableId] = { ...app.server.data.configs[tableId], timeNodes };
  await app.open('/schedule', LIN);
  await page.getByRole('button', { name: 'Add Course' }).click();
  await page.getByRole('button', { name: /more time slots/ }).click();
  await page.getByRole('button', { name: /^Day and Periods/ }).click();
  await page.getByRole('spinbutton').last().press('End');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Monday Lesson 1-\u206014')).toBeVisible();
});

test('a course with its own times stands at its hour, though no period is left in the evening', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await addOnSaturday(page);
  await page.getByRole('textbox', { name: 'Course Name' }).fill('Astronomy');
  await page.getByRole('checkbox', { name: /^Custom Time/ }).click();
  for (const time of ['Start Time, 08:00', 'End Time, 08:45']) {
    await page.getByRole('button', { name: time }).click();
    await page.getByRole('spinbutton').first().focus();
    for (let hour = 8; hour < 22; hour++) await page.keyboard.press('ArrowDown');
    await page.getByRole('button', { name: 'Confirm' }).click();
  }
  await expect(page.getByText('Saturday Lesson 1 · 22:00-\u206022:45')).toBeVisible();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Course added');
  await app.dialog.getByRole('button').click();
  const evening = await classAt(page, '音乐鉴赏', 'Thursday 19:00').boundingBox();
  const late = await classAt(page, 'Astronomy', 'Saturday 22:00').boundingBox();
  expect(late!.y).toBeGreaterThan(evening!.y + evening!.height);
});

for (const { trouble, fault, reason } of [
  {
    trouble: 'refused half way',
    fault: { status: 200, body: { success: false, message: '该时间教室已被占用' } },
    reason: '该时间教室已被占用',
  },
  { trouble: 'taken without an answer', fault: { breakOffAfter: 5 }, reason: 'network' },
]) {
  test(`a course that was ${trouble} is there once after a second try`, async ({ app, page }) => {
    await app.open('/schedule', LIN);
    await addOnSaturday(page);
    await page.getByRole('textbox', { name: 'Course Name' }).fill('Pottery');
    for (const path of ['/api/schedule/courses', '/api/schedule/schedules']) {
      app.server.faults.add({ path, method: 'POST', times: 1, ...fault });
      await page.getByRole('button', { name: 'Save' }).click();
      await expect(app.dialog).toContainText(new RegExp(reason, 'i'));
      await app.dialog.getByRole('button').click();
      await expect(page.getByRole('textbox', { name: 'Course Name' })).toHaveValue('Pottery');
    }
    await page.getByRole('button', { name: 'Save' }).click();
    await expect(app.dialog).toContainText('Course added');
    const [course, ...others] = app.server.data.courses.filter(({ courseName }) => courseName === 'Pottery');
    expect(others).toEqual([]);
    expect(app.server.data.rules.filter(({ courseId }) => courseId === course._id)).toHaveLength(1);
  });
}

for (const path of ['/api/schedule/courses', '/api/schedule/schedules']) {
  test(`a course opens again as it was typed when the app was closed before the answer of ${path}, and is there once`, async ({ app, page }) => {
    await app.open('/schedule', LIN);
    await addOnSaturday(page);
    await page.getByRole('textbox', { name: 'Course Name' }).fill('Pottery');
    const isIt = (request: Request) => request.method() === 'POST' && request.url().includes(path);
    // Nobody hears its answer any more.
    const until = page.waitForEvent('requestfailed', isIt);
    app.server.faults.add({ path, method: 'POST', times: 1, until });
    const sent = page.waitForRequest(isIt);
    await page.getByRole('button', { name: 'Save' }).click();
    await sent;
    // Until it has been read, it is told at each start.
    for (let start = 0; start < 2; start++) {
      await page.reload();
      await expect(app.dialog).toContainText('PotterySave failed');
    }
    await app.dialog.getByRole('button').click();
    await expect(page.getByRole('textbox', { name: 'Course Name' })).toHaveValue('Pottery');
    await page.getByRole('button', { name: 'Save' }).click();
    await expect(app.dialog).toContainText('Course added');
    const [course, ...others] = app.server.data.courses.filter(({ courseName }) => courseName === 'Pottery');
    expect(others).toEqual([]);
    expect(app.server.data.rules.filter(({ courseId }) => courseId === course._id)).toHaveLength(1);
  });
}

test('a browser that breaks off what a page sends before it closes that, as Safari does, loses no course', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await addOnSaturday(page);
  await page.getByRole('textbox', { name: 'Course Name' }).fill('Pottery');
  await page.route(/schedule\/courses/, (route) => route.abort(), { times: 1 });
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(app.dialog).toContainText('Network');
  await page.reload();
  await expect(app.dialog).toContainText('PotterySave failed');
  await app.dialog.getByRole('button').click();
  await expect(page.getByRole('textbox', { name: 'Course Name' })).toHaveValue('Pottery');
});

test('a course that can’t be loaded offers another try, and nothing to save', async ({ app, page }) => {
  await app.open('/schedule', LIN);
  await classAt(page, '程序设计基础', 'Monday 10:00').click();
  app.server.faults.add({ path: '/api/schedule/full', status: 503 });
  await page.getByRole('button', { name: 'Edit' }).click();
  await expect(page.getByRole('button', { name: 'Try Again' })).toBeVisible();
  await expect(page.getByRole('button', { name: /Save|Delete Course/ })).toHaveCount(0);
  app.server.faults.clear();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByRole('textbox', { name: 'Course Name' })).toHaveValue('程序设计基础');
});

test('a course deleted half way stands there as far as it is left, until the rest is deleted', async ({ app, page }) => {
  const { _id, courseId } = app.server.data.rules[0];
  const [, last] = app.server.data.rules.filter((rule) => rule.courseId === courseId);
  await app.open('/schedule', LIN);
  await classAt(page, '高等数学', 'Monday 08:00').click();
  await page.getByRole('button', { name: 'Edit' }).click();
  app.server.faults.add({ path: `/api/schedule/schedules/${last._id}`, method: 'DELETE', times: 1, status: 503 });
  for (const answer of [/try again/i, 'Course deleted']) {
    await page.getByRole('button', { name: 'Delete Course' }).click();
    await app.dialog.getByRole('button', { name: 'Delete' }).click();
    await expect(app.dialog).toContainText(answer);
    await app.dialog.getByRole('button').click();
    expect(app.server.data.rules.some((rule) => rule._id === _id)).toBe(false);
    await expect(page.getByRole('button', { name: /^高等数学, Monday/, includeHidden: true })).toHaveCount(0);
  }
  expect(app.server.data.rules.filter((rule) => rule.courseId === courseId)).toEqual([]);
});
