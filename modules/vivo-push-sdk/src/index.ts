import { pushService } from '../../push-service';

export const { isSupportedAsync, getCachedRegIdAsync, getRegIdAsync } = pushService('VivoPushModule', 'RegId');
