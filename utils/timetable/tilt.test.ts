import { createTiltFollower, type TiltReading } from './tilt';

const settle = (follow: (reading: TiltReading) => { x: number; y: number }, reading: TiltReading) => {
  let place = follow(reading);
  for (let time = 0; time < 200; time++) place = follow(reading);
  return place;
};

test('a picture drifts against the tilt, by no more than a hundredth of the screen', () => {
  const follow = createTiltFollower(400, 800);
  expect(follow({ beta: NaN, gamma: 0, orientation: 0 })).toEqual({ x: 0, y: 0 });
  expect(follow({ beta: 0.5, gamma: 3.1, orientation: 0 })).toEqual({ x: 0, y: 0 });

  const full = settle(follow, { beta: 0.5 - 0.9, gamma: 3.1 + 0.412 - 2 * Math.PI, orientation: 0 });
  expect(full.x).toBeCloseTo(-4);
  expect(full.y).toBeCloseTo(8);
  const level = settle(follow, { beta: 0.51, gamma: 3.11, orientation: 0 });
  expect(level.x).toBeCloseTo(0);
  expect(level.y).toBeCloseTo(0);

  settle(follow, { beta: 0.9, gamma: 3.1, orientation: 0 });
  expect(follow({ beta: 0.9, gamma: 3.1, orientation: 90 })).toEqual({ x: 0, y: 0 });
});
