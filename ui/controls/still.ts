import { createContext } from 'react';

/**
 * True on a form that is being saved: what was changed then would be lost. Its style keeps fingers off; the controls read
 * this for keys, switches and screen readers, which a style doesn't keep off.
 */
export const StillContext = createContext(false);
