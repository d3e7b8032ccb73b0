import type { ViewProps } from 'react-native';

/** A phone's screen reader goes from day to day by itself. */
export const getDayKeys = (_day: Date, _onPick: (date: Date) => void): ViewProps => ({});
