import type { Texts } from '../texts';

export const privacyConsent = {
  title: '隱私權提示',
  desc:
    '為了保護你的個人資料，使用本 App 前，請先仔細閱讀並充分了解《使用者條款》與《隱私權政策》。我們會依照上述文件處理你的資料，以提供核心功能並改善使用體驗。',
  tip: '點選「同意並繼續」代表你已閱讀並同意上述文件。',
  viewUserAgreement: '查看使用者條款',
  viewPrivacyPolicy: '查看隱私權政策',
  personalInformationCollectionList: '個人資料蒐集清單',
  thirdPartySharingList: '第三方共享個人資料清單',
  viewPersonalInformationCollectionList: '查看個人資料蒐集清單',
  viewThirdPartySharingList: '查看第三方共享個人資料清單',
  agree: '同意並繼續',
  disagree: '不同意',
  disagreeAndExit: '不同意並離開',
  disagreeTitle: '你選擇了不同意',
  disagreeMessage: '你需要同意《隱私權政策》，才能繼續使用本 App。',
  saveFailed: '無法儲存你的同意狀態，請再試一次。',
} satisfies Texts['privacyConsent'];
