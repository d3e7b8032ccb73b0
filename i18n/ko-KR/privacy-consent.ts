import type { Texts } from '../texts';

export const privacyConsent = {
  title: '개인정보 보호 안내',
  desc:
    '개인정보 보호를 위해 앱을 사용하기 전에 이용약관과 개인정보처리방침을 자세히 읽고 충분히 이해해 주세요. 수집한 정보는 이 문서에 따라 핵심 기능을 제공하고 앱을 개선하는 데 쓰입니다.',
  tip: '"동의하고 계속"을 누르면 위 문서를 읽고 동의한 것으로 봅니다.',
  viewUserAgreement: '이용약관 보기',
  viewPrivacyPolicy: '개인정보처리방침 보기',
  personalInformationCollectionList: '개인정보 수집 목록',
  thirdPartySharingList: '개인정보 제3자 제공 목록',
  viewPersonalInformationCollectionList: '개인정보 수집 목록 보기',
  viewThirdPartySharingList: '개인정보 제3자 제공 목록 보기',
  agree: '동의하고 계속',
  disagree: '동의 안 함',
  disagreeAndExit: '동의하지 않고 종료',
  disagreeTitle: '동의하지 않으셨습니다',
  disagreeMessage: '앱을 계속 사용하려면 개인정보처리방침에 동의해야 합니다.',
  saveFailed: '동의 여부를 저장하지 못했습니다. 다시 시도해 주세요.',
} satisfies Texts['privacyConsent'];
