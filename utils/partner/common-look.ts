import type { PartnerConfig } from '@/api/partner';
import { createStore } from '@/utils/shell/store';

/**
 * The pair's look as this phone last saw or saved it, for as long as the app runs. The week of two opens with it until
 * the server has told the newest. `session` is the one that it belongs to.
 */
export const commonLook = createStore<{ session?: number; look: PartnerConfig }>({ look: {} });
