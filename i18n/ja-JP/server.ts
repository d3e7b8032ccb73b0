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
    otherAccountTaken: 'このアカウントは別のユーザーと連携済みです',
    codeWrong: '認証コードが正しくありません',
    codeExpired: '認証コードの有効期限が切れています。もう一度取得してください。',
    emailTaken: 'このメールアドレスは別のアカウントで使われています',
    currentEmailUnverified: '現在のメールアドレスをもう一度認証してください',
    accountDeleted: 'このアカウントは削除されました',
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
    pictureNotUploaded: '画像がまだアップロードされていません。もう一度選んでください。',
    justPublished: 'この内容はすでに投稿されています。',
  },
  parse: {
    answerIncomplete: 'サーバーの応答が途中で終わりました。もう一度お試しください。',
    failedWithReason: 'Parse failed: {reason}',
    saveFailedWithReason: 'Save failed: {reason}',
    requestDecryptFailedWithReason: 'Failed to decrypt request data: {reason}',
    excelParseCheckFormat: 'Excel parsing failed. Please check the file format.',
    excelAiResultMissingCheckFormat:
      'AI returned no result after converting Excel to HTML. Please check the file format.',
    severalTimetables: 'このファイルには異なる時間割が複数含まれています。自分の時間割のシートだけを残して、もう一度お試しください。',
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
