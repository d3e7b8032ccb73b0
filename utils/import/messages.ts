import { displayScriptOf } from '@/utils/browser/browser';
import { askStudent } from './script-dialog';
import { handleServiceRequest } from './student-service';
import { cancelExtraction, endExtractionThen, type WebImport } from './web-import';

/** Some pages lay themselves out once more right after they have loaded. */
const DISPLAY_AGAIN = 100;

interface PageMessage {
  type?: string;
  /** The number of the question that this answers. */
  attempt?: number;
  data?: { ready?: boolean; cancelled?: boolean; requestId?: string; kind?: string };
}

/**
 * `url` is the web view's own report of who speaks: a page could say anything of itself. On a phone it ends after the
 * host, and may be that of a frame, so that it doesn't tell which page is open.
 */
export function handleWebViewMessage(screen: WebImport, { url, data: text }: { url: string; data: string }) {
  const { state, page, inject } = screen;
  const { type, attempt, data } = readMessage(text);
  switch (type) {
    case 'scriptInjected':
    case 'iframeChanged':
      return state.set({ scriptInjected: true });
    case 'scriptStatus':
      if (data?.ready) state.set({ scriptInjected: true });
      return page.take(attempt, { type, data });
    case 'pageReady':
      state.set({ scriptInjected: true });
      setTimeout(() => inject(displayScriptOf(screen)), DISPLAY_AGAIN);
      return;

    case 'injectionResult':
    case 'htmlExtracted':
    case 'error':
      return page.take(attempt, { type, data });
    case 'injectionError':
      // The student closed a dialog of the school's script.
      if (data?.cancelled && page.isWaitingFor(attempt) && !state.get().localParseVisible) return cancelExtraction(screen);
      return page.take(attempt, { type, data });
    case 'semesterPickerShown':
      // The page lets the student choose a term, and the progress would cover it.
      page.waitAsLongAsItTakes();
      return endExtractionThen(screen);

    case 'scriptInteractionRequest':
      return askStudent(screen, data);
    case 'vadiServiceRequest':
      return handleServiceRequest(screen, data ?? {}, url);
  }
}

function readMessage(text: string): PageMessage {
  try {
    return (JSON.parse(text) as PageMessage | null) ?? {};
  } catch (error) {
    console.warn('Parse message error:', error);
    return {};
  }
}
