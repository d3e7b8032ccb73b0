import { translate } from '@/i18n/lookup';
import type { TextKey } from '@/i18n/texts';
import type { ApiResponse } from './request-error';

/** The server writes Chinese, and a little English. These are the messages that it is known to send. */
const KNOWN_MESSAGES: Record<string, TextKey> = {
  '登录已过期，请重新登录': 'server.request.sessionExpired',
  '权限不足，无法执行此操作': 'server.request.actionForbidden',
  '请求过于频繁，请稍后再试': 'server.request.tooManyRequests',
  '服务器异常，请稍后再试': 'server.request.serverErrorRetry',
  '网络连接失败，请检查网络后重试': 'common.networkConnectionFailed',
  '网络异常，请稍后再试': 'server.request.networkAbnormalRetry',
  Unauthorized: 'errors.unauthorized',
  Forbidden: 'errors.forbidden',
  'Internal server error': 'errors.serverError',
  '请先选择学校': 'errors.schoolNotSelected',
  '该账号已绑定其他用户': 'server.login.otherAccountTaken',
  '抖音授权结果无效，请重试': 'login.douyinAuthInvalid',
  'QQ 授权结果无效，请重试': 'login.qqAuthInvalid',
  '验证码错误': 'server.login.codeWrong',
  '验证码已失效，请重新获取': 'server.login.codeExpired',
  '该邮箱已被其他账号使用': 'server.login.emailTaken',
  '请重新验证当前邮箱': 'server.login.currentEmailUnverified',
  '账号已注销': 'server.login.accountDeleted',
  '每个自然年最多修改三次学校信息': 'schoolInfo.schoolChangeLimitExceeded',
  '反馈不存在或已删除': 'common.loadFailed',
  '提交记录不存在': 'common.loadFailed',
  '工单已关闭，无法回复': 'feedback.replyClosed',
  '无效的ID': 'server.common.invalidId',
  '学校不存在': 'server.common.schoolNotFound',
  '创建成功': 'server.common.createSuccess',
  '更新成功': 'server.common.updateSuccess',
  '删除成功': 'server.common.deleteSuccess',
  '记录使用成功': 'server.timeNode.usageRecorded',
  '时间节点不存在': 'server.timeNode.notFound',
  '时间节点不存在或不可用': 'server.timeNode.notFoundOrUnavailable',
  '无效的审核动作': 'server.timeNode.invalidReviewAction',
  '请选择要删除的时间节点': 'server.timeNode.selectItemsToDelete',
  '名称和学校ID必填': 'server.timeNode.nameAndSchoolRequired',
  '推荐名称不能为空': 'schedule.settings.recommendTimeNodeNameRequired',
  '你已提交过同名待审核推荐，请勿重复提交': 'server.timeNode.duplicatePendingRecommendation',
  '推荐已提交，等待审核': 'schedule.settings.recommendTimeNodeSubmitted',
  '您已经绑定了伴侣，请先解绑后再生成邀请码': 'server.partner.alreadyBoundBeforeGenerate',
  '生成邀请码失败，请重试': 'partner.generateInviteFailed',
  '请输入邀请码': 'partner.enterCodeHint',
  '您已经绑定了伴侣，请先解绑': 'server.partner.alreadyBound',
  '邀请码无效或已过期': 'server.partner.inviteCodeInvalidOrExpired',
  '不能绑定自己': 'server.partner.cannotBindSelf',
  '对方已经绑定了其他人': 'server.partner.otherPartyBound',
  '绑定成功': 'partner.bindSuccess',
  '解绑成功': 'partner.unbindSuccess',
  '未绑定伴侣': 'server.partner.notBound',
  '消息不存在或已删除': 'errors.notFound',
  '课表不存在': 'errors.notFound',
  '记录不存在': 'errors.notFound',
  '成绩记录不存在': 'errors.notFound',
  '皮肤不存在': 'errors.notFound',
  '帖子不存在': 'community.detail.notFound',
  '图片需要先上传': 'server.community.pictureNotUploaded',
  '这条内容刚刚已经发布了': 'server.community.justPublished',
  '资料不存在或已下架': 'documents.onlyPublishedCanView',
  '贡献值不足': 'documents.insufficientPoints',
  '这份资料已经上传过': 'documentUpload.duplicateDocument',
  '文件不存在或不完整': 'documentUpload.hashFailed',
  '请先在学校信息中选择学校': 'documentUpload.schoolRequired',
  '请提供HTML代码': 'server.parse.htmlCodeRequired',
  '请提供HTML代码或注入结果': 'server.parse.htmlCodeOrInjectionRequired',
  '缺少课程数据': 'server.parse.courseDataRequired',
  '请提供图片数据': 'server.parse.imageDataRequired',
  '请提供 Excel 文件数据': 'server.parse.excelDataRequired',
  '请上传图片文件': 'server.parse.imageFileRequired',
  '注入结果格式无效，需包含 scheduleConfig 与 courses 数组': 'server.parse.injectionResultInvalid',
  'Excel文件解析失败，请检查文件格式': 'server.parse.excelParseCheckFormat',
  'Excel 转 HTML 后 AI 解析未返回结果，请检查文件格式': 'server.parse.excelAiResultMissingCheckFormat',
  '解析失败：未找到可用的 HTML 解析规则': 'server.parse.htmlRuleNotFound',
  '没有适用于该页面的解析规则': 'server.parse.htmlRuleNotFound',
  '没有适用于该页面的成绩解析规则': 'grade.noParseRule',
  '无法读取该文件，请确认它未损坏且未设置密码': 'schedule.import.excelParseNoData',
  '无法识别该图片，请换一张清晰的课表截图': 'schedule.import.imageParseNoData',
  '该文件包含多张不同的课表，请只保留自己的那张工作表后重试': 'server.parse.severalTimetables',
  '当前页面没有成绩，请先打开成绩查询页面': 'grade.importHelpContent',
  '当前页面没有课表，请先打开课表页面': 'schedule.import.parseNoDataDetail',
  '页面中没有课程数据': 'schedule.import.parseNoDataDetail',
  '智能解析未找到课程，请确认已打开课表页面': 'schedule.import.parseNoDataDetail',
  'AI返回的数据格式无效，请重试': 'server.parse.aiInvalidDataRetry',
  'AI 返回的数据格式无效，请重试': 'server.parse.aiInvalidDataRetry',
  'AI 返回的课表数据过长被截断，请重试': 'server.parse.aiTimetableTooLongRetry',
  'AI解析失败：内容安全校验未通过（可能因课表文本被误判），请稍后重试或使用规则解析': 'server.parse.aiSafetyRejectedRetryOrRule',
};

/** Messages that end in a reason of their own. */
const MESSAGES_WITH_REASON: [RegExp, TextKey][] = [
  [/^解析失败[：:]\s*(.+)$/, 'server.parse.failedWithReason'],
  [/^保存失败[：:]\s*(.+)$/, 'server.parse.saveFailedWithReason'],
  [/^请求数据解密失败[：:]\s*(.+)$/, 'server.parse.requestDecryptFailedWithReason'],
];

/** A message in the student's language; one that isn't known stays as the server wrote it. */
export function translateServerMessage(message: string): string;
export function translateServerMessage(message: unknown): string | undefined;
export function translateServerMessage(message: unknown): string | undefined {
  if (typeof message !== 'string') return undefined;
  const text = message.trim();
  if (Object.hasOwn(KNOWN_MESSAGES, text)) return translate(KNOWN_MESSAGES[text]);
  for (const [pattern, key] of MESSAGES_WITH_REASON) {
    const reason = pattern.exec(text)?.[1];
    if (reason) return translate(key, { reason });
  }
  return message;
}

/** The reply with its messages translated; the same one when there is nothing to translate. */
export function patchServerMessages<Reply>(reply: Reply): Reply {
  if (typeof reply !== 'object' || reply === null || Array.isArray(reply)) return reply;
  const changed = (['message', 'errorMessage'] as const).flatMap((field) => {
    const told = (reply as Partial<ApiResponse>)[field];
    const translated = translateServerMessage(told);
    return translated && translated !== told ? [[field, translated]] : [];
  });
  return changed.length ? { ...reply, ...Object.fromEntries(changed) } : reply;
}
