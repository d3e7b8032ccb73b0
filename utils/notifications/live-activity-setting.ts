import { stored } from '@/utils/storage/stored';

/** Whether the student wants the live status; off until they switch it on. */
export async function getLiveActivityEnabled(): Promise<boolean> {
  try {
    return (await stored.liveActivityEnabled.get()) === 'true';
  } catch (error) {
    console.warn('[LiveActivity] 获取实时活动开关状态失败', error);
    return false;
  }
}

export async function setLiveActivityEnabled(isEnabled: boolean): Promise<void> {
  try {
    await stored.liveActivityEnabled.set(isEnabled ? 'true' : 'false');
  } catch (error) {
    console.warn('[LiveActivity] 保存实时活动开关状态失败', error);
  }
}
