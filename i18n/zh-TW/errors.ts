import type { Texts } from '../texts';

export const errors = {
  networkError: '網路連線失敗',
  serverError: '伺服器發生錯誤，請稍後再試',
  timeout: '請求逾時，請再試一次',
  unauthorized: '登入已失效，請重新登入',
  forbidden: '你沒有執行此操作的權限',
  notFound: '內容不存在或已刪除',
  unknown: '未知錯誤',
  schoolNotSelected: '請先選擇學校',
  schoolNotSelectedDesc: '各校的上課時間和課表匯入方式不同，需要先知道你的學校。',
  goToSelectSchool: '選擇學校',
  uploadNotStarted: '無法開始上傳，請稍後再試',
  uploadRefused: '上傳失敗（{status}）：{reason}',
} satisfies Texts['errors'];
