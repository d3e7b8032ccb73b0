import { performance } from 'node:perf_hooks';
import { NativeModules } from 'react-native';

/** What lies below JavaScript on a phone, where the presets for Jest don't play it. */

Object.defineProperty(globalThis, 'performance', { value: performance });
Object.assign(NativeModules, { RNCWebViewModule: {} });
Object.assign(globalThis.expo.modules, { ExpoIntentLauncher: {} });

jest.mock('expo-constants', () => ({ __esModule: true, default: { expoConfig: jest.requireActual('@/app.config').default } }));
jest.mock('expo/fetch', () => ({ fetch: (...call: Parameters<typeof fetch>) => globalThis.fetch(...call) }));

// The presets play these, too, but two views of one name must fail as they do on a phone.
jest.unmock('react-native/Libraries/NativeComponent/NativeComponentRegistry');
jest.unmock('react-native/Libraries/ReactNative/requireNativeComponent');
jest.unmock('react-native/Libraries/Components/ScrollView/ScrollView');
jest.unmock('react-native/Libraries/Components/RefreshControl/RefreshControl');
