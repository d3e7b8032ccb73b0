import { isSecureScriptExecutorAvailable } from '@/modules/secure-script-executor';
import { path } from '@/utils/http/path';
import { request } from '@/utils/http/request';

/** What is read from a school's system. */
export type ImportPurpose = 'schedule' | 'grade';

/** How the timetable is got out of the pages of one school's system. */
export interface ParseRule {
  _id: string;
  name: string;
  /** "js_inject" runs in the page; the server reads the page's HTML by any other. */
  type: string;
  code?: string;
  /** The script as its text. */
  code_body?: string;
  /** "required" when the script is only given out enciphered. */
  secure_delivery?: string;
  /** What the student should know before an import. */
  hint?: string;
  hint_i18n?: Record<string, string>;
}

/** By these marks a page shows which rule can read it. */
export interface ParseRuleFeature {
  _id: string;
  name: string;
  type: string;
  feature_codes: string[];
}

interface RuleQuery {
  purpose: ImportPurpose;
  /** The address of the school's system. */
  url?: string;
  systemId?: string;
}

export const parseRulesApi = {
  getParseRuleBySchool: (schoolId: string, { purpose, url, systemId }: RuleQuery) =>
    request.get<ParseRule | undefined>(path`/api/parse-rules/by-school/${schoolId}`, {
      params: {
        purpose,
        secure_protocol: isSecureScriptExecutorAvailable() ? 'secure-script-v1' : undefined,
        educational_system_url: url || undefined,
        educational_system_id: systemId || undefined,
      },
    }),
  /** The enciphered script, for the phone's own executor alone. */
  getSecureScriptExecution: (schoolId: string, body: object) =>
    request.post(path`/api/parse-rules/by-school/${schoolId}/execution`, body, { encrypt: true }),
  getParseRuleFeatures: (purpose: ImportPurpose) =>
    request.get<ParseRuleFeature[] | undefined>('/api/parse-rules/features', { params: { purpose } }),
};
