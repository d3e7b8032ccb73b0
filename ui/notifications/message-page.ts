import { escapeHtml, richPage, type PageLook } from '@/ui/shell/rich-page';

export interface MessageText {
  /** Line feeds part its paragraphs. */
  content: string;
  /** The same as HTML; wins when there is any. */
  content_rich: string;
}

/** The page of a message. */
export function buildMessageDetailHtml({ content, content_rich }: MessageText, language: string, look: PageLook): string {
  const body = content_rich || `<p>${escapeHtml(content).replaceAll('\n', '</p><p>')}</p>`;
  return richPage(language, `<div class="content">${body}</div>`, look);
}
