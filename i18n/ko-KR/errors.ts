import type { Texts } from '../texts';

export const errors = {
  networkError: '네트워크에 연결하지 못했습니다',
  serverError: '서버 오류입니다. 잠시 후 다시 시도해 주세요.',
  timeout: '요청 시간이 초과되었습니다. 다시 시도해 주세요.',
  unauthorized: '로그아웃되었습니다. 다시 로그인하세요.',
  forbidden: '이 작업을 할 권한이 없습니다',
  notFound: '삭제되었거나 존재하지 않는 내용입니다',
  unknown: '알 수 없는 오류입니다',
  schoolNotSelected: '먼저 학교를 선택하세요',
  schoolNotSelectedDesc: '수업 시간과 시간표 가져오기 방법은 학교마다 다릅니다.',
  goToSelectSchool: '학교 선택',
  uploadNotStarted: '업로드를 시작하지 못했습니다. 잠시 후 다시 시도해 주세요.',
  uploadRefused: '업로드하지 못했습니다({status}): {reason}',
} satisfies Texts['errors'];
