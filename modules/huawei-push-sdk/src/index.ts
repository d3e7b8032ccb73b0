import { pushService } from '../../push-service';

export const { isSupportedAsync, getCachedPushTokenAsync, getPushTokenAsync } = pushService('HuaweiPushModule', 'PushToken');
