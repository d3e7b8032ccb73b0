import { router } from 'expo-router';
import type { EducationalSystem } from '@/api/schools';
import { translate } from '@/i18n/lookup';
import { Alert } from '@/utils/dialogs';
import { trackEvent } from '@/utils/shell/analytics';
import { runAfterAndroidViewRemoval } from '@/utils/shell/idle';
import { stored } from '@/utils/storage/stored';

/** Says once that timetables are imported elsewhere. False when the student went back instead of reading on. */
export async function beginOpeningSystem(): Promise<boolean> {
  const shown = await stored.systemImportTipShown.get().catch((error) => {
    console.warn('读取教务系统首次提示状态失败:', error);
    return null;
  });
  if (shown === '1') return true;
  stored.systemImportTipShown.set('1').catch((error) => console.warn('保存教务系统首次提示状态失败:', error));
  return new Promise((answer) =>
    Alert.alert(
      translate('explore.educationalSystemImportTipTitle'),
      translate('explore.educationalSystemImportTipMessage'),
      [{ text: translate('common.gotIt'), onPress: () => answer(true) }],
      { onDismiss: () => answer(false) },
    ),
  );
}

export function openEducationalSystem(system: Partial<EducationalSystem>, schoolId: string) {
  const title = translate('explore.educationalSystem');
  trackEvent('explore_action', { id: 'educational_system', title, type: 'open_webview', isAdvanced: 'false' });
  runAfterAndroidViewRemoval(() =>
    router.navigate({
      pathname: '/explore-webview-plus',
      params: {
        url: system.url ?? '',
        title,
        proxySchoolId: schoolId,
        proxyEducationalSystemId: system._id ?? '',
        proxyRuleCode: system.parse_rule_code ?? '',
      },
    }),
  );
}
