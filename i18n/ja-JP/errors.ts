import type { Texts } from '../texts';

export const errors = {
  networkError: 'ネットワークに接続できませんでした',
  serverError: 'サーバーエラーが発生しました。しばらくしてからお試しください。',
  timeout: '時間切れになりました。もう一度お試しください。',
  unauthorized: 'ログアウトされました。もう一度ログインしてください。',
  forbidden: 'この操作を行う権限がありません',
  notFound: 'この内容はすでに存在しません',
  unknown: '不明なエラー',
  schoolNotSelected: '先に学校を選択してください',
  schoolNotSelectedDesc: '授業時間とインポートの方法は、学校によって異なります。',
  goToSelectSchool: '学校を選択',
  uploadNotStarted: 'アップロードを開始できませんでした。しばらくしてからお試しください。',
  uploadRefused: 'アップロードできませんでした（{status}）：{reason}',
} satisfies Texts['errors'];
