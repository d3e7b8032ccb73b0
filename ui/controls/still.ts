import { createContext } from 'react';

/**
 * True on a form that is being saved: what was changed then would be lost. `STILL` keeps fingers off; the controls read this
 * for keys, switches and screen readers, which a style doesn't keep off.
 */
export const StillContext = createContext(false);

export const STILL = { pointerEvents: 'none' } as const;
