import type { Texts } from '../texts';

export const privacyConsent = {
  title: '隐私保护提示',
  desc: '为保护您的个人信息，请在使用本应用前仔细阅读并充分理解《用户协议》和《隐私政策》。我们会按照上述文件处理您的信息，用于提供核心功能并改善使用体验。',
  tip: '点击“同意并继续”代表您已阅读并同意上述协议与政策。',
  viewUserAgreement: '查看《用户协议》',
  viewPrivacyPolicy: '查看《隐私政策》',
  personalInformationCollectionList: '个人信息收集清单',
  thirdPartySharingList: '第三方共享个人信息清单',
  viewPersonalInformationCollectionList: '查看《个人信息收集清单》',
  viewThirdPartySharingList: '查看《第三方共享个人信息清单》',
  agree: '同意并继续',
  disagree: '不同意',
  disagreeAndExit: '不同意并退出',
  disagreeTitle: '您选择了不同意',
  disagreeMessage: '需要同意《隐私政策》才能继续使用本应用。',
  saveFailed: '同意状态保存失败，请重试。',
} satisfies Texts['privacyConsent'];
