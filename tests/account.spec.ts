import type { FileChooser } from '@playwright/test';
import { createMoment, expect, test } from './app';

test('a refused code keeps a newcomer out, the right one leads through the profile back to the tab', async ({ app, page }) => {
  // Else the app asks for it right after signing in.
  await app.allowNotifications();
  const email = 'mira@example.edu';
  await app.open('/profile');
  await page.getByRole('button', { name: 'Sign In' }).click();
  await page.getByLabel('Enter your email').fill(email);
  await page.getByRole('button', { name: 'Get Code' }).click();
  await expect(app.dialog).toContainText('agree to the Terms');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();

  await page.getByRole('link', { name: 'Terms of Service' }).press('Enter');
  await expect(page).toHaveURL(/agreement\?type=user_agreement/);
  await page.goBack();
  await expect(app.agreement).not.toBeChecked();
  await app.agreement.click();

  // Whoever corrects the address while its code is sent needs another one.
  const { come: send, hasCome: sent } = createMoment();
  app.server.faults.add({ path: '/api/login/email', times: 1, until: sent });
  await page.getByLabel('Enter your email').fill('mira@example.ed');
  await page.getByRole('button', { name: 'Get Code' }).click();
  await page.getByLabel('Enter your email').fill(email);
  send();
  await expect(page.getByRole('button', { name: 'Get Code' })).toBeEnabled();
  await page.getByLabel('Enter your email').press('Enter');
  const codeField = page.getByLabel('Verification Code');
  await expect(codeField).toBeFocused();
  const code = app.server.mailbox.codeFor(email)!;
  const wrong = code === '123456' ? '654321' : '123456';
  await codeField.fill(wrong);
  await expect(app.dialog).toContainText('Wrong verification code');
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();
  expect(await app.stored('token')).toBeNull();
  await expect(codeField).toBeFocused();
  await expect(codeField).toHaveValue(wrong);

  // Neither a closed account nor a server in trouble says anything about the code, which may still be good.
  await codeField.fill(code.slice(0, -1));
  for (const [status, body, reason] of [
    [403, { success: false, errorCode: 'ACCOUNT_DELETED', message: '账号已注销' }, 'has been deleted'],
    [503, undefined, 'Server error'],
  ] as const) {
    app.server.faults.add({ path: '/api/login/email', times: 1, status, body });
    await page.keyboard.type(code.slice(-1));
    await expect(app.dialog).toContainText(reason);
    await expect(app.dialog).not.toContainText('code');
    await app.dialog.getByRole('button').click();
    await expect(app.dialog).toBeHidden();
    await expect(codeField).toBeFocused();
    await page.keyboard.press('Backspace');
  }
  await page.keyboard.type(code.slice(-1));

  await expect(page.getByRole('heading', { name: 'Set Avatar' })).toBeVisible();
  const next = page.getByRole('button', { name: 'Next' });
  await expect(next).toBeDisabled();
  await page.getByRole('radio', { name: 'Avatar 3' }).click();
  await next.click();
  await page.getByRole('button', { name: 'Select your school' }).click();
  await page.getByLabel('Search school name').fill('nordhaven');
  await page.getByRole('radio', { name: 'Nordhaven University' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await next.click();
  await page.getByLabel('Nickname').fill('Mira');

  // The picture doesn't get through at first; the second try begins there.
  app.server.faults.add({ path: '/storage', method: 'PUT', times: 1, status: 503 });
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(app.dialog).toContainText('Avatar upload failed');
  await app.dialog.getByRole('button').click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('tab', { name: 'Profile' })).toBeVisible();
  await app.dialog.getByRole('button').click();

  await expect(page.getByRole('tab', { name: 'Profile' })).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByText('Mira')).toBeVisible();
  await expect(page.getByText('Nordhaven University')).toBeVisible();
  const account = app.server.data.accounts.find((one) => one.email === email)!;
  expect(account).toMatchObject({ nickname: 'Mira', school_name: 'Nordhaven University', profile_completed: true });
  expect((await page.request.get(account.avatar)).headers()['content-type']).toBe('image/png');
});

test('a code signs in also where the page was closed while its student read their mail', async ({ app, page }) => {
  const email = 'lin@example.edu';
  const askForCode = async () => {
    await app.agreement.click();
    await page.getByLabel('Enter your email').fill(email);
    await page.getByRole('button', { name: 'Get Code' }).click();
  };
  const code = page.getByLabel('Verification Code');
  await app.open('/login');
  await askForCode();
  await expect(code).toBeVisible();
  await page.reload();
  await askForCode();
  await expect(app.dialog).toContainText('Too many requests');
  await app.dialog.getByRole('button').click();
  await code.fill(app.server.mailbox.codeFor(email)!);
  await expect(page).not.toHaveURL(/login/);
});

test('signing out leaves nothing of the account on the phone, not even what the server says late', async ({ app, page }) => {
  await app.open('/profile', {
    as: 'lin@example.edu',
    store: { '@theme_mode': 'dark', currentTableId: 'a', scheduleData_a: '{}', scheduleTableListCache: '[]' },
  });
  await expect(page.getByText('林晓')).toBeVisible();

  const { come: answer, hasCome: signedOut } = createMoment();
  await page.route(/\/api\/user\/profile/, async (route) => {
    await signedOut;
    await route.continue();
  });
  await page.reload();
  await page.getByRole('button', { name: /^Settings/ }).click();
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await app.dialog.getByRole('button', { name: 'Sign Out' }).click();
  await expect(page.getByLabel('Enter your email')).toBeVisible();
  const late = page.waitForResponse(/\/api\/user\/profile/);
  answer();
  await (await late).finished();

  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('Please login first')).toBeVisible();
  const kept = await page.evaluate(() => Object.keys(localStorage));
  // Starred tools belong to the phone, like its theme.
  expect(kept.filter((key) => !/^(@|migration:|ota_|explore_)/.test(key))).toEqual([]);
  expect(await app.stored('@theme_mode')).toBe('dark');
});

test('who signs out while a change still waits for the server is told, since it would be lost', async ({ app, page }) => {
  const lin = app.server.data.accounts.find(({ email }) => email === 'lin@example.edu')!;
  const table = app.server.data.tables.find(({ accountId }) => accountId === lin._id)!;
  app.server.faults.add({ path: '/api/schedule/config', method: 'PUT', status: 503 });
  const scheduleUnsent = JSON.stringify({ student: lin._id, tables: { [table._id]: { note: '带实验服' } } });
  await app.open('/settings', { as: lin.email, store: { scheduleUnsent } });
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await expect(app.dialog).toContainText('Unsaved Changes');
  await app.dialog.getByRole('button', { name: 'Cancel' }).click();
  app.server.faults.clear();
  await page.reload();
  await expect.poll(() => app.server.data.configs[table._id].note).toBe('带实验服');
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await expect(app.dialog).toContainText('sure');
  await expect(app.dialog).not.toContainText('Unsaved');
});

test('a student without a school is led from the import to choose one, and the import goes on there', async ({ app, page }) => {
  await app.open('/schedule-import', {
    as: 'noor@example.edu',
    store: { 'tour_completed_schedule-import-first-enter-v3': 'true' },
  });
  await app.dialog.getByRole('button', { name: 'Select School' }).click();
  const confirm = page.getByRole('button', { name: 'Confirm' });
  await expect(confirm).toBeDisabled();
  await page.getByRole('button', { name: 'School, Select your school' }).click();
  await page.getByLabel('Search school name').fill('云溪');
  await page.getByRole('radio', { name: /云溪大学/ }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page.getByRole('button', { name: 'School, 云溪大学' })).toBeVisible();

  // The choice outlives a server that fails at first. Another one, made meanwhile, would be in no save.
  const { come: fail, hasCome: failed } = createMoment();
  app.server.faults.add({ path: '/api/user/profile', method: 'PUT', times: 1, status: 503, until: failed });
  await confirm.click();
  await page.getByRole('button', { name: /^Department/ }).click({ force: true });
  await expect(page.getByRole('dialog')).toBeHidden();
  fail();
  await app.dialog.getByRole('button').click();
  await expect(app.dialog).toBeHidden();
  // The server takes it, and only its answer gets lost.
  app.server.faults.add({ path: '/api/user/profile', method: 'PUT', breakOffAfter: 5 });
  await confirm.click();
  await expect(app.dialog).toContainText('Success');
  await app.dialog.getByRole('button').click();
  await expect(page.frameLocator('iframe').getByText('Practice school')).toBeVisible();
  await expect(page).toHaveURL(/schedule-import/);
});

test('of two changes of the department the last one holds, also when the first is slower', async ({ app, page }) => {
  await app.open('/profile', { as: 'lin@example.edu' });
  const change = async (department: string) => {
    await page.getByRole('button', { name: /^School Info/ }).click();
    await page.getByRole('button', { name: /^Department/ }).click();
    await page.getByRole('textbox', { name: 'Department' }).fill(department);
    await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
    await expect(page.getByRole('dialog')).toBeHidden();
    await page.getByRole('button', { name: 'Confirm', exact: true }).click();
  };
  const { come: answer, hasCome: answered } = createMoment();
  app.server.faults.add({ path: '/api/user/profile', method: 'PUT', times: 1, until: answered });
  await change('Astronomy');
  await page.getByRole('button', { name: 'Back' }).click();
  await change('Botany');
  await page.waitForTimeout(200);
  answer();
  await expect(app.dialog).toContainText('Success');
  expect(app.server.data.accounts.find(({ email }) => email === 'lin@example.edu')!.department).toBe('Botany');
});

test('a photo still on its way belongs to the profile; a save that ends late closes no other page', async ({ app, page }) => {
  const me = app.server.data.accounts.find((one) => one.email === 'lin@example.edu')!;
  me.avatar = `${app.server.url}/old.png`;
  await app.open('/profile', { as: 'lin@example.edu' });
  const next = page.getByRole('button', { name: 'Next' });
  const fillIn = async () => {
    await page.getByRole('button', { name: 'Edit Profile' }).click();
    await next.click();
  };
  const submit = async () => {
    // From the picture over birthday and nickname to the last step.
    for (let step = 0; step < 3; step++) await next.click();
    await page.getByRole('textbox').fill(`I was ${me.introduction}`);
    await page.getByRole('button', { name: 'Submit' }).click();
  };

  await fillIn();
  const { come: arrive, hasCome: arrived } = createMoment();
  await page.route(/\/storage/, async (route) => {
    if (route.request().method() === 'PUT') await arrived;
    await route.continue();
  });
  const pickers: FileChooser[] = [];
  page.on('filechooser', (picker) => pickers.push(picker));
  await page.getByRole('button', { name: 'Select Photo' }).dblclick();
  await expect.poll(() => pickers).toHaveLength(1);
  // On another phone she takes another name meanwhile.
  me.nickname = 'Lin at home';
  await pickers[0].setFiles('assets/images/Userpics/Juicy.png');
  const before = me.avatar;
  await submit();
  arrive();
  await app.dialog.getByRole('button').click();
  await expect(page.getByRole('tab', { name: 'Profile' })).toBeVisible();
  expect(me.avatar).not.toBe(before);
  expect(me.nickname).toBe('Lin at home');
  expect((await page.request.get(me.avatar)).ok()).toBe(true);

  await fillIn();
  const { come: answer, hasCome: answered } = createMoment();
  await page.route(/\/api\/user\/profile/, async (route) => {
    if (route.request().method() === 'PUT') await answered;
    await route.continue();
  });
  await submit();
  await page.goBack();
  await page.getByRole('button', { name: /^Settings/ }).click();
  const late = page.waitForResponse((response) => response.request().method() === 'PUT');
  answer();
  await (await late).finished();
  await page.waitForTimeout(300);
  await expect(page.getByRole('button', { name: 'Sign Out' })).toBeVisible();
  await expect(app.dialog).toBeHidden();
});
