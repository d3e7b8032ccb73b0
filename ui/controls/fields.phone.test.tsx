import { act, cleanup, fireEvent, render, renderHook, waitFor } from '@testing-library/react-native/pure';
import { DeviceEventEmitter, Keyboard } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { FontProvider } from '@/ui/providers/font';
import { useAndroidModalKeyboardStyle } from './keyboard-style';
import { Slider } from './slider';
import { TextInput } from './text-input';

afterEach(cleanup);

test('what opens while the keyboard is up, and stays, stands above it, too', async () => {
  // It listens from its first use on.
  expect(Keyboard.isVisible()).toBe(false);
  DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates: { height: 300 } });
  const metrics = { frame: { x: 0, y: 0, width: 360, height: 800 }, insets: { top: 24, right: 0, bottom: 48, left: 0 } };
  const { result } = renderHook(() => useAndroidModalKeyboardStyle(true), {
    wrapper: ({ children }) => <SafeAreaProvider initialMetrics={metrics}>{children}</SafeAreaProvider>,
  });
  await waitFor(() => expect(result.current?.marginBottom).toBe(300));
  act(() => void DeviceEventEmitter.emit('keyboardDidHide', {}));
  expect(result.current).toBeUndefined();
});

test('a text that is longer than its field allows is drawn whole: a phone cuts it before anybody types', async () => {
  const teachers = 'Dr Sun, Ms Ito';
  const { findByLabelText } = render(<TextInput label="Teacher" value={teachers} maxLength={6} />, { wrapper: FontProvider });
  expect((await findByLabelText('Teacher')).props.maxLength).toBe(teachers.length);
});

test('what a screen reader or a keyboard sets on a slider is kept: they neither hold its thumb nor let it go', () => {
  const kept: number[] = [];
  const range = { min: 0, max: 9, step: 1, value: 2, text: '2' };
  const slider = render(<Slider label="Height" {...range} onChange={(value) => kept.push(value)} />).getByLabelText('Height');
  fireEvent(slider, 'valueChange', 3);
  fireEvent(slider, 'slidingStart', 3);
  fireEvent(slider, 'valueChange', 4);
  fireEvent(slider, 'valueChange', 5);
  fireEvent(slider, 'slidingComplete', 5);
  expect(kept).toEqual([3, 5]);
});
