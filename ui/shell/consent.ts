import { createContext, use } from 'react';

export const ConsentContext = createContext(false);

/** Whether the student has agreed to the privacy notice. Until then nothing may be shown that asks the server. */
export const useConsent = () => use(ConsentContext);
