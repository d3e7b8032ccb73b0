import type { Texts } from '../texts';

export const privacyConsent = {
  title: 'プライバシーについて',
  desc:
    '個人情報の保護のため、このアプリを使う前に「利用規約」と「プライバシーポリシー」をよくお読みになり、内容をご理解ください。主な機能の提供と使いやすさの向上のため、これらの文書に従って情報を取り扱います。',
  tip: '「同意して続行」をタップすると、上記の文書を読み、同意したものとみなされます。',
  viewUserAgreement: '利用規約',
  viewPrivacyPolicy: 'プライバシーポリシー',
  personalInformationCollectionList: '個人情報の収集リスト',
  thirdPartySharingList: '個人情報の第三者提供リスト',
  viewPersonalInformationCollectionList: '個人情報の収集リスト',
  viewThirdPartySharingList: '個人情報の第三者提供リスト',
  agree: '同意して続行',
  disagree: '同意しない',
  disagreeAndExit: '同意せずに終了',
  disagreeTitle: '「同意しない」が選択されました',
  disagreeMessage: 'このアプリを使うには、プライバシーポリシーへの同意が必要です。',
  saveFailed: '同意を保存できませんでした。もう一度お試しください。',
} satisfies Texts['privacyConsent'];
