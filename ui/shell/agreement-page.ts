import type { AgreementRecord } from '@/api/agreements';

interface Look {
  background: string;
  text: string;
  muted: string;
  rule: string;
  link: string;
}

/** The whole page of an agreement. The record's content is HTML; everything else in it is plain text. */
export function agreementPage(
  { title = '', content = '', version, effective_date: effective }: AgreementRecord,
  words: { version: string; effectiveDate: string },
  { background, text, muted, rule, link }: Look,
): string {
  const facts = [`${words.version}：${version || '1.0.0'}`];
  if (effective) facts.push(`${words.effectiveDate}：${dayText(effective)}`);
  return `<!DOCTYPE html>
<html lang="${languageOf(title || content)}">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; img-src http: https: data:; style-src 'unsafe-inline'">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=5">
<base target="_blank">
<style>
body { margin: 0; padding: 16px 16px 40px; background: ${background}; color: ${text}; font: 15px/24px -apple-system, "Segoe UI", Roboto, "PingFang SC", "Noto Sans", sans-serif; text-size-adjust: none; -webkit-text-size-adjust: none }
.facts { margin-bottom: 20px; padding: 12px 0; border-bottom: 1px solid ${rule}; color: ${muted}; font-size: 13px; text-align: center }
.content { padding-bottom: 20px; overflow-wrap: break-word }
h1, h2, h3 { margin: 1em 0 .5em; font-weight: 600; line-height: 1.4 }
h1 { font-size: 20px }
h2 { font-size: 17px }
h3 { font-size: 15px }
p { margin: .5em 0 }
ul, ol { margin: .5em 0; padding-left: 1.5em }
a { color: ${link}; text-decoration: none }
img { max-width: 100%; height: auto }
blockquote { margin: .5em 0; padding-left: 1em; border-left: 3px solid ${rule}; color: ${muted} }
</style>
</head>
<body>
<div class="facts">${escapeHtml(facts.join(' | '))}</div>
<div class="content">${content}</div>
</body>
</html>`;
}

/** The server picks the language itself, and English where it has no other. Screen readers pronounce the page by it. */
function languageOf(text: string): string {
  if (/[\u3040-\u30ff]/.test(text)) return 'ja';
  if (/[\uac00-\ud7af]/.test(text)) return 'ko';
  return /[\u4e00-\u9fff]/.test(text) ? 'zh' : 'en';
}

/** A bare day is that day everywhere; read as a moment it would be the day before west of Greenwich. */
function dayText(day: string): string {
  const [, year, month, date] = /^(\d{4})-(\d{2})-(\d{2})$/.exec(day) ?? [];
  const moment = year ? new Date(Number(year), Number(month) - 1, Number(date)) : new Date(day);
  return Number.isNaN(moment.getTime()) ? day : moment.toLocaleDateString('zh-CN');
}

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const escapeHtml = (text: string) => text.replace(/[&<>"]/g, (sign) => ENTITIES[sign]);
