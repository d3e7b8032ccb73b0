import { parseRulesApi, type ImportPurpose, type ParseRuleFeature } from '@/api/parse-rules';
import { isSignedOut } from '@/utils/http/session';

/** The rule with the most marks in the page. Of equal ones the server's first wins; without any mark there is none. */
export function bestRule(rules: readonly ParseRuleFeature[], html: string): ParseRuleFeature | undefined {
  let best: ParseRuleFeature | undefined;
  let most = 0;
  for (const rule of rules) {
    if (rule.type !== 'html' || !Array.isArray(rule.feature_codes)) continue;
    const codes = rule.feature_codes.map((code) => code.trim()).filter(Boolean);
    const found = codes.filter((code) => html.includes(code)).length;
    if (found > most) [best, most] = [rule, found];
  }
  return best;
}

/** Tells the server which rule fits the page; it can do without. */
export async function matchParseRuleByFeatures(html: string, purpose: ImportPurpose = 'schedule') {
  try {
    const { data } = await parseRulesApi.getParseRuleFeatures(purpose);
    return bestRule(Array.isArray(data) ? data : [], html);
  } catch (error) {
    if (isSignedOut(error)) throw error;
    console.warn('[课表导入] 获取/匹配解析规则特征失败:', (error as Error).message);
    return undefined;
  }
}
