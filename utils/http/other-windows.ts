import type { SessionChange } from './session';

/** A phone has one window. */
export const tellOtherWindows = (_change: SessionChange) => {};

export const followOtherWindows = (_mayStay: (change: SessionChange) => boolean) => {};
