import { pushService } from '../../push-service';

export const { isSupportedAsync, getCachedRegisterIdAsync, getRegisterIdAsync } = pushService('OppoPushModule', 'RegisterId');
