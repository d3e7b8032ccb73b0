import { appConfigApi } from '@/api/app-config';
import { useLoad } from './use-load';

/** Whether the app is being reviewed for a store; false until the server has said so. */
export function useAppConfig() {
  const config = useLoad(appConfigApi.getPublic);
  return { auditMode: config.data?.audit_mode === true, loading: config.loading, refresh: config.reload };
}
