import { expect, test } from './app';

test('what stands under the band of a wheel is chosen, also while it still turns', async ({ app, page }) => {
  await app.open('/school-info', { as: 'lin@example.edu' });
  const row = page.getByRole('button', { name: /^Enrollment Year/ });
  const wheel = page.getByRole('spinbutton');
  /** Turns the wheel by two rows and presses a button before it has come to rest. */
  async function turnAnd(name: string) {
    await row.click();
    await expect(wheel).toHaveAttribute('aria-valuenow', /./);
    const start = Number(await wheel.getAttribute('aria-valuenow'));
    const shown = await wheel.evaluate(async (element, [rows, button]) => {
      const scroller = [...element.children].find((child) => child.scrollHeight > child.clientHeight)!;
      scroller.scrollTop = Number(rows) * 50;
      while (element.ariaValueNow !== String(Number(rows) + 1)) await new Promise(requestAnimationFrame);
      const text = element.getAttribute('aria-valuetext')!;
      const buttons = element.closest('[aria-modal]')!.querySelectorAll<HTMLElement>('button, [role=button]');
      [...buttons].find((one) => one.innerText === button)!.click();
      return text;
    }, [String(start + 1), name]);
    await expect(wheel).toBeHidden();
    return shown;
  }

  const before = await row.innerText();
  await turnAnd('Cancel');
  // Long enough for the wheel to have come to rest.
  await page.waitForTimeout(300);
  await expect(wheel).toBeHidden();
  expect(await row.innerText()).toBe(before);

  const shown = await turnAnd('Confirm');
  await expect(row).toContainText(shown);
  expect(await row.innerText()).not.toBe(before);
});

test('a row of a wheel is chosen wherever a finger meets it, small texts included', async ({ app, page }) => {
  await page.setViewportSize({ width: 320, height: 640 });
  await app.open('/schedule', { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } });
  await page.getByRole('button', { name: /Select Week/ }).click();
  const wheel = page.getByRole('spinbutton');
  const next = Number(await wheel.getAttribute('aria-valuenow')) + 1;
  // Close to the upper edge of the row below the band.
  await wheel.tap({ position: { x: 20, y: 155 } });
  await expect(wheel).toHaveAttribute('aria-valuenow', String(next));
});

test('the buttons below a wheel stand above those of the phone', async ({ app, page }) => {
  const phone = await page.context().newCDPSession(page);
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { bottom: 48 } });
  await app.open('/school-info', { as: 'lin@example.edu' });
  await page.getByRole('button', { name: /^Enrollment Year/ }).click();
  const confirm = page.locator('[aria-modal]').getByRole('button', { name: 'Confirm' });
  await expect(async () => {
    const { y, height } = (await confirm.boundingBox())!;
    expect(y + height).toBeLessThanOrEqual(844 - 48);
  }).toPass({ timeout: 5_000 });
});

test('a field that is full takes no more, also while signs are spelled out with letters', async ({ app, page }) => {
  await app.open('/document-upload', { as: 'lin@example.edu' });
  const category = page.getByRole('textbox', { name: 'Category' });
  await category.fill('x'.repeat(49));
  const keyboard = await page.context().newCDPSession(page);
  await keyboard.send('Input.imeSetComposition', { text: 'ni hao', selectionStart: 6, selectionEnd: 6 });
  await expect(category).toHaveValue(/ni hao$/);
  await keyboard.send('Input.insertText', { text: '你好' });
  await expect(category).toHaveValue(`${'x'.repeat(49)}你`);
});

test('Escape first gives up a word that is spelled out with letters, and only then closes the sheet', async ({ app, page }) => {
  await app.open('/partner/schedule', { as: 'emil@example.edu' });
  await page.getByRole('button', { name: 'Link Partner' }).last().click();
  const code = page.getByRole('textbox', { name: 'Enter Invite Code' });
  await code.pressSequentially('AB');
  const keyboard = await page.context().newCDPSession(page);
  const spell = (text: string) =>
    keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await spell('ni');
  await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', key: 'Escape', windowsVirtualKeyCode: 229 });
  await spell('');
  await keyboard.send('Input.dispatchKeyEvent', { type: 'keyUp', key: 'Escape', windowsVirtualKeyCode: 27 });
  await page.waitForTimeout(500);
  await expect(code).toHaveValue('AB');
  await page.keyboard.press('Escape');
  await expect(code).toHaveCount(0);
});

test('a finger that scrolls a page leaves the slider on which it came down as it was', async ({ app, page }) => {
  await app.open('/schedule-settings', { as: 'lin@example.edu' });
  const opacity = page.getByRole('slider', { name: 'Course Opacity' });
  const before = await opacity.inputValue();
  await opacity.click({ trial: true });
  const { x, y, height } = (await opacity.boundingBox())!;
  await app.swipe(...[0, 20, 60, 120, 160].map((up) => ({ x: x + 30, y: y + height / 2 - up })));
  await expect.poll(async () => (await opacity.boundingBox())!.y).toBeLessThan(y - 20);
  await expect(opacity).toHaveValue(before);
});

test('the Profile tab is pulled down to load it anew', async ({ app, page }) => {
  await app.open('/profile', { as: 'lin@example.edu' });
  await expect(page.getByText('林晓')).toBeVisible();
  app.server.data.accounts.find(({ email }) => email === 'lin@example.edu')!.nickname = 'Xiaolin';
  await app.pull();
  await expect(page.getByText('Xiaolin')).toBeVisible();
});

test('the second tap of a double tap presses nothing on the page that has just opened', async ({ app, page }) => {
  await app.open('/', { as: 'lin@example.edu', store: { 'tour_completed_schedule-first-enter-v2': 'true' } });
  await page.getByRole('tab', { name: 'Schedule' }).click();
  await expect(page).toHaveURL(/schedule/);
  await page.evaluate(() => document.addEventListener('click', () => document.body.setAttribute('data-pressed', ''), true));
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  await expect(page.locator('body[data-pressed]')).toHaveCount(0);
  await page.mouse.down();
  await page.mouse.up();
  await expect(page.locator('body[data-pressed]')).toHaveCount(1);
});

test('a finger that holds a message chooses nothing in the menu that opens below it', async ({ app, page }) => {
  await app.open('/messages', { as: 'lin@example.edu' });
  const message = page.getByRole('button', { name: /^Unread, 长按课程/ });
  await message.hover();
  const { x, y, width, height } = (await message.boundingBox())!;
  await app.drag(900, { x: x + width / 2, y: y + height / 2 });
  await app.dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(app.dialog).toBeHidden();
  await expect(message).toBeVisible();
});

test('the wheels of a date show the day that is taken, also after a shorter month', async ({ app, page }) => {
  app.server.data.accounts.find(({ email }) => email === 'lin@example.edu')!.birthday = '2007-01-31';
  await app.open('/profile', { as: 'lin@example.edu' });
  await page.getByRole('button', { name: 'Edit Profile' }).click();
  for (let step = 0; step < 2; step++) await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: /January 31/ }).click();
  const day = page.getByRole('spinbutton', { name: 'Day' });
  // It stands at its end already.
  await day.press('End');
  for (const shown of ['28', '31']) {
    await page.getByRole('spinbutton', { name: 'Month' }).press('ArrowDown');
    await expect(day).toHaveAttribute('aria-valuetext', shown);
  }
});

test('the browser’s button answers a question with no, and its page stays', async ({ app, page }) => {
  await app.open('/profile', { as: 'lin@example.edu' });
  await page.getByRole('button', { name: /^Settings/ }).click();
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await expect(app.dialog).toBeVisible();
  await page.goBack();
  await expect(app.dialog).toBeHidden();
  await expect(page).toHaveURL(/settings$/);
  await page.goBack();
  await expect(page).toHaveURL(/profile$/);
});
