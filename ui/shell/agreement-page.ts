import type { AgreementRecord } from '@/api/agreements';
import { escapeHtml, richPage, type PageLook } from './rich-page';

/** The whole page of an agreement. The record's content is HTML; everything else in it is plain text. */
export function agreementPage(
  { title = '', content = '', version, effective_date: effective }: AgreementRecord,
  words: { version: string; effectiveDate: string },
  look: PageLook,
): string {
  const facts = [`${words.version}：${version || '1.0.0'}`];
  if (effective) facts.push(`${words.effectiveDate}：${dayText(effective)}`);
  const body = `<div class="facts">${escapeHtml(facts.join(' | '))}</div><div class="content">${content}</div>`;
  return richPage(languageOf(title || content), body, look);
}

/** The server picks the language itself, and English where it has no other. */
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
