import { EMPTY_FORM, entryOf, formOf, isStepDone, profileOf, stepsOf } from './profile-form';

test.each([
  [{ from: 'login' }, true, 'avatar school nickname'],
  [{ from: 'login' }, false, 'avatar nickname'],
  [{ from: 'login', provider: 'qq' }, true, 'avatar nickname'],
  [{}, true, 'gender avatar birthday school nickname bio'],
  [{ provider: 'qq' }, false, 'gender avatar birthday nickname bio'],
])('%j, school missing: %s, asks for %s', (params, schoolMissing, steps) => {
  expect(stepsOf(entryOf(params), schoolMissing).join(' ')).toBe(steps);
});

test('a step waits for its answer', () => {
  const open = (['gender', 'avatar', 'birthday', 'school', 'nickname', 'bio'] as const).filter(
    (step) => !isStepDone(step, { ...EMPTY_FORM, nickname: '  ' }),
  );
  expect(open).toEqual(['avatar', 'school', 'nickname']);
  expect(isStepDone('avatar', { ...EMPTY_FORM, avatarAssetId: 0 })).toBe(true);
});

test('the name given to newcomers and a picture of another phone have to be chosen anew', () => {
  const profile = { nickname: 'New User', avatar: 'file:///data/a.png', birthday: 'soon', introduction: 'Hello' };
  expect(formOf(profile, 'New User')).toEqual({ ...EMPTY_FORM, signature: 'Hello' });
});

test.each([
  ['in Shanghai', '2008-05-01T00:00+08:00'],
  ['in New York', '2008-05-01T00:00-04:00'],
  ['here', '2008-05-01T00:00'],
  ['as a mere day', '2008-05-01'],
])('a birthday that was chosen %s is the same day on this phone', (_, birthday) => {
  expect(formOf({ birthday }, '').birthday).toEqual(new Date(2008, 4, 1));
});

test('what the phone does not know and the student did not enter stays as the server has it', () => {
  const form = { ...EMPTY_FORM, nickname: ' Lin ', birthday: new Date(2008, 4, 1) };
  const birthday = new Date(2008, 4, 1).toISOString();
  expect(profileOf(form, { asksSchool: true, isKnown: false })).toEqual({ nickname: 'Lin', birthday });
  expect(profileOf(form, { asksSchool: false, isKnown: true })).toEqual({
    nickname: 'Lin',
    birthday,
    gender: 0,
    avatar: '',
    introduction: '',
  });
});
