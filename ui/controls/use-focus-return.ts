import type { RefObject } from 'react';
import type { View } from 'react-native';

/** The phone itself remembers what had the focus below a closed window. */
export function useFocusReturn(_isOpen: boolean, _sheet?: RefObject<View | null>) {}
