import type { Texts } from '../texts';

export const server = {
  request: {
    sessionExpired: 'Session expired. Please sign in again.',
    actionForbidden: 'You do not have permission to perform this action.',
    tooManyRequests: 'Too many requests. Please try again later.',
    serverErrorRetry: 'Server error. Please try again later.',
    networkAbnormalRetry: 'Network error. Please try again later.',
  },
  login: {
    otherAccountTaken: '이미 다른 사용자에게 연결된 계정입니다',
    codeWrong: '인증번호가 올바르지 않습니다',
    codeExpired: '인증번호가 만료되었습니다. 다시 받아 주세요.',
    emailTaken: '다른 계정에서 사용 중인 이메일입니다',
    currentEmailUnverified: '현재 이메일을 다시 인증해 주세요',
    accountDeleted: '탈퇴한 계정입니다',
  },
  common: {
    invalidId: 'Invalid ID',
    schoolNotFound: 'School not found',
    createSuccess: 'Created successfully',
    updateSuccess: 'Updated successfully',
    deleteSuccess: 'Deleted successfully',
  },
  timeNode: {
    usageRecorded: 'Usage recorded successfully',
    notFound: 'Time node not found',
    notFoundOrUnavailable: 'Time node not found or unavailable',
    invalidReviewAction: 'Invalid review action',
    selectItemsToDelete: 'Please select time nodes to delete',
    nameAndSchoolRequired: 'Name and school ID are required',
    duplicatePendingRecommendation: 'You have already submitted a pending recommendation with the same name.',
  },
  partner: {
    alreadyBoundBeforeGenerate: 'You already have a linked partner. Unlink first before generating a new invite code.',
    alreadyBound: 'You already have a linked partner. Please unlink first.',
    inviteCodeInvalidOrExpired: 'Invite code is invalid or expired',
    cannotBindSelf: 'You cannot link yourself',
    otherPartyBound: 'The other person is already linked to someone else',
    notBound: 'No partner linked',
  },
  community: {
    pictureNotUploaded: '사진이 아직 업로드되지 않았습니다. 다시 선택해 주세요.',
    justPublished: '방금 게시한 내용입니다.',
  },
  parse: {
    answerIncomplete: '서버의 응답이 완전하지 않습니다. 다시 시도해 주세요.',
    failedWithReason: 'Parse failed: {reason}',
    saveFailedWithReason: 'Save failed: {reason}',
    requestDecryptFailedWithReason: 'Failed to decrypt request data: {reason}',
    excelParseCheckFormat: 'Excel parsing failed. Please check the file format.',
    excelAiResultMissingCheckFormat:
      'AI returned no result after converting Excel to HTML. Please check the file format.',
    severalTimetables: '이 파일에는 서로 다른 시간표가 여러 개 있습니다. 내 시간표 시트만 남기고 다시 시도해 주세요.',
    htmlRuleNotFound: 'No available HTML parsing rule was found',
    htmlCodeRequired: 'Please provide HTML code',
    htmlCodeOrInjectionRequired: 'Please provide HTML code or injection result',
    courseDataRequired: 'Missing course data',
    imageDataRequired: 'Please provide image data',
    excelDataRequired: 'Please provide Excel file data',
    imageFileRequired: 'Please upload an image file',
    injectionResultInvalid: 'Injection result is invalid. It must include scheduleConfig and a courses array.',
    aiInvalidDataRetry: 'The AI returned invalid schedule data. Please try again.',
    aiTimetableTooLongRetry: 'The AI returned schedule data that was too long and got truncated. Please try again.',
    aiSafetyRejectedRetryOrRule:
      'AI parsing failed because content safety checks did not pass. Please try again later or use rule-based parsing.',
  },
} satisfies Texts['server'];
