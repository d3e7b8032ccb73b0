import type { Texts } from '../texts';

export const errors = {
  networkError: '网络连接失败',
  serverError: '服务器异常，请稍后重试',
  timeout: '请求超时，请重试',
  unauthorized: '登录已失效，请重新登录',
  forbidden: '没有权限执行此操作',
  notFound: '内容不存在或已删除',
  unknown: '未知错误',
  schoolNotSelected: '请先选择学校',
  schoolNotSelectedDesc: '不同学校的上课时间和课表导入方式不同，需要先知道你的学校。',
  goToSelectSchool: '去选择学校',
  uploadNotStarted: '获取上传签名失败',
  uploadRefused: '上传失败，状态码: {status}, 错误: {reason}',
} satisfies Texts['errors'];
