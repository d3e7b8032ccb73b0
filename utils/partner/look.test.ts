import { soundLook } from './look';

test('what the other student has saved in place of a colour or a size is left out', () => {
  const saved = { scheduleName: 'Us', myColor: { r: 1 }, itemTextSize: '2', headerTextColor: null, ofNewerVersions: [1] };
  expect(soundLook(saved as never)).toEqual({ scheduleName: 'Us', ofNewerVersions: [1] });
});
