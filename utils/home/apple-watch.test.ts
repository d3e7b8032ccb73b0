import { getSyncObstacle, type AppleWatchStatus } from './apple-watch';

const ready: AppleWatchStatus = {
  supported: true,
  activationState: 'activated',
  isPaired: true,
  isWatchAppInstalled: true,
  isReachable: false,
  syncState: 'never',
  hasCurrentTimetable: true,
};

test('a student is told the first thing that is missing', () => {
  const missing = { hasCurrentTimetable: false, isWatchAppInstalled: false, isPaired: false, supported: false };
  const told: unknown[] = [getSyncObstacle(ready)];
  let status = ready;
  for (const [name, value] of Object.entries(missing)) {
    status = { ...status, [name]: value };
    told.push(getSyncObstacle(status));
  }
  expect(told).toEqual([
    undefined,
    'appleWatch.noSchedule',
    'appleWatch.installRequired',
    'appleWatch.pairRequired',
    'appleWatch.unsupported',
  ]);
});
