import { requireOptionalNativeModule } from 'expo';
import type * as QuickActions from 'expo-quick-actions';

/** A browser has no launcher, unless something around it plays the phone. */
const native = requireOptionalNativeModule<{
  initial?: QuickActions.Action;
  setItems(items: QuickActions.Action[]): Promise<void>;
  addListener(event: 'onQuickAction', listener: (action: QuickActions.Action) => void): { remove(): void };
}>('ExpoQuickActions');

export const { initial } = native ?? {};
export const setItems = async (items: QuickActions.Action[]) => native?.setItems(items);
export const addListener = (listener: (action: QuickActions.Action) => void) =>
  native?.addListener('onQuickAction', listener) ?? { remove() {} };
