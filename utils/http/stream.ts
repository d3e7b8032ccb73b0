import { fetch } from 'expo/fetch';
import { translate } from '@/i18n/lookup';
import { freshStamp } from './address';
import { ENV, getAppChannel } from './config';
import { readAnswer } from './reply';
import { type ApiResponse, noReply, RequestError, serverWords } from './request-error';
import { patchServerMessages } from './server-messages';
import { authorize, handleExpiredSession, handleTerminalAccountState, isTerminalAccountState } from './session';

/** Hears what the server reports while it is still at work. */
export type StreamEventCallback = (event: string, data: unknown) => void;

const PROGRESS_EVENTS = ['start', 'progress', 'content_delta', 'partial_result'];

/** How long the server may take to begin. Once it has begun, nothing hurries it. */
const TIME_TO_BEGIN = 600_000;

/**
 * Asks the server for something that takes minutes, and tells what it finds on the way. Resolves
 * with the final reply.
 */
export async function postWithSSE<Data = unknown>(
  path: string,
  body?: unknown,
  onEvent?: StreamEventCallback,
): Promise<ApiResponse<Data>> {
  const { token, headers } = await authorize(path);
  const response = await begin(path, body, headers);

  if (response.headers.get('Content-Type')?.includes('text/event-stream')) {
    const result =
      response.body && onEvent
        ? await parseSSEStream(response.body, onEvent)
        : parseSSEResponse(await response.text());
    return result as ApiResponse<Data>;
  }

  const { status } = response;
  const text = await response.text().catch(() => {
    throw noReply();
  });
  const reply = readAnswer(status, parse(text)) as ApiResponse<Data> | null;
  if (response.ok) return reply as ApiResponse<Data>;

  const message = serverWords(reply) ?? (reply ? `HTTP ${status}` : translate('server.request.serverErrorRetry'));
  if (status === 401) {
    await handleExpiredSession(token);
  } else if (status === 403 && isTerminalAccountState(reply?.errorCode)) {
    await handleTerminalAccountState(message, token);
  }
  throw new RequestError(message, { status, data: reply });
}

/** A reply's record, or a page's text. */
function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

async function begin(path: string, body: unknown, headers: Record<string, string>) {
  const url = /^http/.test(path) ? path : ENV.apiBaseUrl + path;
  const channel = getAppChannel();
  const patience = new AbortController();
  const timer = setTimeout(() => patience.abort(), TIME_TO_BEGIN);
  try {
    return await fetch(`${url}${url.includes('?') ? '&' : '?'}_t=${freshStamp()}`, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        Accept: 'text/event-stream',
        ...headers,
        ...(channel && { 'x-app-channel': channel }),
      },
      body: body ? JSON.stringify(body) : undefined,
      signal: patience.signal,
    });
  } catch {
    throw noReply(patience.signal.aborted);
  } finally {
    clearTimeout(timer);
  }
}

/** Reads the events as they arrive. A last one that the server didn't finish doesn't count. */
async function parseSSEStream(body: ReadableStream<Uint8Array>, onEvent: StreamEventCallback) {
  const ending = createEnding();
  const reader = body.getReader();
  const decoder = new TextDecoder();
  let rest = '';
  for (;;) {
    const { done, value } = await reader.read().catch(() => {
      throw noReply();
    });
    if (done) return ending.result();
    const frames = (rest + decoder.decode(value, { stream: true })).split(FRAME_END);
    rest = frames.pop() ?? '';
    for (const frame of frames) {
      const event = readFrame(frame);
      if (!event || ending.take(event) || !isWorthTelling(event)) continue;
      try {
        onEvent(event.name, event.data);
      } catch {
        // The progress on the screen must not stop the timetable.
      }
    }
  }
}

const isWorthTelling = ({ name, data }: StreamEvent) =>
  PROGRESS_EVENTS.includes(name) &&
  (name !== 'content_delta' || !!(data as { chunk?: string } | null)?.chunk);

/** Reads the events of a phone that can only hand over the whole text. */
function parseSSEResponse(text: string) {
  const ending = createEnding();
  for (const frame of text.split(FRAME_END)) {
    const event = readFrame(frame);
    if (event) ending.take(event);
  }
  return ending.result();
}

const FRAME_END = /\n{2,}/;

interface StreamEvent {
  name: string;
  data: unknown;
}

function readFrame(frame: string): StreamEvent | null {
  let name = '';
  let data = '';
  for (const line of frame.split('\n')) {
    if (line.startsWith('event: ')) name = line.slice(7).trim();
    if (line.startsWith('data: ')) data = line.slice(6);
  }
  if (!name || !data) return null;
  try {
    return { name, data: JSON.parse(data) };
  } catch {
    return null;
  }
}

/** How a stream ends: a failure wins over a result, and of each kind the last one counts. */
function createEnding() {
  let failure: StreamEvent | undefined;
  let complete: StreamEvent | undefined;
  return {
    /** Whether the event belongs to the ending. */
    take(event: StreamEvent): boolean {
      if (event.name === 'error') failure = event;
      else if (event.name === 'complete') complete = event;
      else return false;
      return true;
    },
    result(): unknown {
      if (failure) {
        const data = patchServerMessages(failure.data) as Partial<ApiResponse> | null;
        throw new RequestError(data?.message || translate('schedule.import.localParseError'), { data });
      }
      if (!complete) throw new RequestError(translate('server.parse.answerIncomplete'));
      return readAnswer(200, complete.data);
    },
  };
}
