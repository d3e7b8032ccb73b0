import { expect, test } from './app';

test('a student adds a widget and sets its texts and corners; the widgets follow', async ({ app, page }) => {
  await page.addInitScript(() => {
    const home = { asked: [] as string[], data: '', answer: (_isAdded: boolean) => {} };
    const TimetableWidgetsModule = {
      isRequestPinTimetableWidgetSupported: async (_: string, widget: string) => !widget.includes('2x4'),
      requestPinTimetableWidget: (_: string, widget: string) => {
        home.asked.push(widget);
        return new Promise<boolean>((answer) => (home.answer = answer));
      },
      isTimetableWidgetTextScaleSupported: async () => true,
      isTimetableWidgetCornerRadiusSupported: async () => true,
      setWidgetData: async (data: string) => void (home.data = data),
      setCurrentTimetableWidgetTable: async () => {},
      setWidgetLanguageCode: async () => {},
      hasTimetableWidgets: async () => false,
    };
    Object.assign(globalThis, { home, ExpoDomWebView: { expoModulesProxy: { TimetableWidgetsModule } } });
  });
  const home = () =>
    page.evaluate(() => {
      const { asked, data } = (globalThis as unknown as { home: { asked: string[]; data: string } }).home;
      return { asked, table: data ? JSON.parse(data) : undefined };
    });
  const answer = (isAdded: boolean) =>
    page.evaluate((is) => (globalThis as unknown as { home: { answer: (is: boolean) => void } }).home.answer(is), isAdded);

  await app.open('/widget-settings', { as: 'lin@example.edu', store: { timetableWidgetTextScales: '{"small":2}' } });
  const add = page.getByRole('button', { name: /^Add: / });
  await expect(add).toHaveCount(2);
  await add.last().click();
  await expect(add.first()).toBeDisabled();
  await expect.poll(async () => (await home()).asked).toEqual(['NativeTimetableWeekWidgetProvider']);
  expect((await home()).table.data.items.length).toBeGreaterThan(0);
  await answer(true);
  await expect(app.dialog).toContainText('Add request sent');
  await app.dialog.getByRole('button').click();
  await add.first().click();
  await expect.poll(async () => (await home()).asked.length).toBe(2);
  await answer(false);
  await expect(app.dialog).toContainText('not supported');
  await app.dialog.getByRole('button').click();
  // A closing dialog gives the focus back, which would take it from the slider.
  await expect(app.dialog).toBeHidden();

  await expect(page.getByRole('slider', { name: /^Today 2x2/ })).toHaveAttribute('aria-valuetext', '1.35x');
  await page.getByRole('slider', { name: /^Week 4x4/ }).press('ArrowRight');
  await page.getByRole('slider', { name: /Corner Radius$/ }).press('End');
  await expect
    .poll(async () => (await home()).table.data)
    .toMatchObject({ widgetTextScales: { small: 1.35, medium: 1, week: 1.05 }, widgetCornerRadius: 28 });
  await page.reload();
  await expect(page.getByText('1.05x')).toBeVisible();
  await expect(page.getByText('28dp')).toBeVisible();
});

test('a phone without widgets says so and leads to the guide', async ({ app, page }) => {
  await app.open('/settings');
  await page.getByRole('button', { name: /^Widget Settings/ }).click();
  await expect(page.getByText('Direct widget adding is not supported')).toBeVisible();
  await expect(page.getByRole('slider')).toHaveCount(0);
  await page.getByRole('link', { name: /^Widget setup guide/ }).click();
  await expect(page).toHaveURL(/explore-webview\?url=.*system%3Dandroid%26lang%3Den/);
});
