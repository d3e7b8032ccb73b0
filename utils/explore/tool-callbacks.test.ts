import type { ReactElement } from 'react';
import { subscribeAndroidAlertQueue, type QueuedDialog } from '@/utils/dialogs';
import { createHostApi, runExplorePageScript } from './dynamic-page';

test('a tool that fails at a press or later leaves the app standing; whoever has pressed hears of it', () => {
  jest.useFakeTimers();
  const log = jest.spyOn(console, 'error').mockImplementation(() => {});
  let dialogs: readonly QueuedDialog[] = [];
  subscribeAndroidAlertQueue((queue) => (dialogs = queue));

  const script = `(React, RN, Host) => {
    const fail = () => { throw new Error('broken'); };
    setTimeout(fail, 10);
    return () => React.createElement('button', { onPress: fail });
  }`;
  const draw = runExplorePageScript(script, {}, createHostApi({})) as unknown as () => ReactElement<{ onPress: () => void }>;
  jest.advanceTimersByTime(10);
  expect(dialogs).toHaveLength(0);
  const { onPress } = draw().props;
  onPress();
  expect(dialogs).toHaveLength(1);
  expect(draw().props.onPress).toBe(onPress);

  expect(log).toHaveBeenCalledTimes(2);
  log.mockRestore();
  jest.useRealTimers();
});
