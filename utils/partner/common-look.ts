import { partnerApi, type PartnerConfig } from '@/api/partner';
import { saved } from '@/utils/http/saved';
import { createStore } from '@/utils/shell/store';
import { soundLook } from './look';

/**
 * The pair's look as this phone last saw or saved it, for as long as the app runs. The week of two opens with it until
 * the server has told the newest. `session` is the one that it belongs to.
 */
export const commonLook = createStore<{ session?: number; look: PartnerConfig }>({ look: {} });

/** A pair that has never changed its look may have no record yet. */
export const loadLook = async () => soundLook((await saved(partnerApi.getPartnerConfig())).data);
