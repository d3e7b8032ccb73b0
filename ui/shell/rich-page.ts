import { LETTERS } from '@/ui/providers/page-look';

export interface PageLook {
  background: string;
  text: string;
  muted: string;
  rule: string;
  link: string;
  /** What the phone's own buttons cover of the page. */
  covered: number;
}

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };
export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (sign) => ENTITIES[sign]);

/** A whole page around HTML that the server wrote, set like the app. Screen readers pronounce it by its language. */
export const richPage = (language: string, body: string, { background, text, muted, rule, link, covered }: PageLook) => `<!DOCTYPE html>
<html lang="${language}">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; img-src http: https: data:; font-src http: https:; style-src 'unsafe-inline'">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=5">
<base target="_blank">
<style>${LETTERS}
* { box-sizing: border-box }
body { margin: 0; padding: 16px 16px ${covered + 24}px; background: ${background}; color: ${text}; font: 15px/24px -apple-system, "Segoe UI", Roboto, "PingFang SC", "Noto Sans", "Noto Sans CJK SC", sans-serif; text-size-adjust: 100%; -webkit-text-size-adjust: 100% }
.facts { margin-bottom: 20px; padding: 12px 0; border-bottom: 1px solid ${rule}; color: ${muted}; font-size: 13px; text-align: center }
.content { overflow-wrap: break-word }
.content > :first-child { margin-top: 0 }
h1, h2, h3 { margin: 1em 0 .5em; font-weight: 600; line-height: 1.4 }
h1 { font-size: 20px }
h2 { font-size: 17px }
h3 { font-size: 15px }
p { margin: .5em 0 }
ul, ol { margin: .5em 0; padding-left: 1.5em }
a { color: ${link}; text-decoration: none }
img { display: block; max-width: 100%; height: auto; border-radius: 12px }
blockquote { margin: .5em 0; padding-left: 1em; border-left: 3px solid ${rule}; color: ${muted} }
</style>
</head>
<body>${body}</body>
</html>`;
