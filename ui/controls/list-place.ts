import type { FlatListProps } from 'react-native';

/** For the `onLayout` of a long list. On a phone it knows where it stands; in a browser it has to be told on the way back. */
export const tellPlace: FlatListProps<unknown>['onLayout'] = undefined;
