import { createContext } from 'react';

/** The current time. Only the marks that follow it read it, so a tick of the clock draws nothing else again. */
export const ClockContext = createContext({ today: '', minute: -1 });
