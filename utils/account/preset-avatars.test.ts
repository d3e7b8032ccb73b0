import { cleanUserInfoAvatar } from './avatar-path';
import { generateAvatarOptions } from './preset-avatars';

test('eight pictures, never one twice, the present one first', () => {
  const drawn = generateAvatarOptions();
  expect(new Set(drawn.map(({ assetId }) => assetId)).size).toBe(8);

  const always = () => 0;
  const first = generateAvatarOptions('', always).map(({ assetId }) => assetId);
  expect(first).toEqual([0, 1, 2, 3, 4, 5, 6, 7]);
  expect(generateAvatarOptions(3, always)).toHaveLength(8);
  expect(generateAvatarOptions(3, always).filter(({ assetId }) => assetId === 3)).toHaveLength(1);
  expect(generateAvatarOptions(50, always).map(({ assetId }) => assetId)).toEqual([50, 1, 2, 3, 4, 5, 6, 7]);
  expect(generateAvatarOptions('https://a.example/me.png', always)[0]).toEqual({ uri: 'https://a.example/me.png' });
});

// What is cleaned away is logged.
beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

test.each([
  ['https://a.example/assets/%E5%B0%8F.png', true],
  ['portrait', true],
  ['', true],
  ['file:///data/me.png', false],
  ['./me.png', false],
  ['/assets/me.png', false],
  ['me%2F1.png', false],
  ['C:\\me.png', false],
])('the avatar "%s" is kept: %s', (avatar, kept) => {
  const { cleaned, needsCleanup } = cleanUserInfoAvatar({ nickname: 'Lin', avatar });
  expect(needsCleanup).toBe(!kept);
  expect(cleaned).toEqual(kept ? { nickname: 'Lin', avatar } : { nickname: 'Lin' });
});
