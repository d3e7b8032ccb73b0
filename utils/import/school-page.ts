/** How long a page may take to answer, before the import goes on without it. */
const PATIENCE = 18_000;

/** What a page says in answer to the app. */
export interface PageAnswer {
  type: 'scriptStatus' | 'injectionResult' | 'injectionError' | 'htmlExtracted' | 'error';
  data?: unknown;
}

/** The school's page inside the web view. It is asked one thing at a time. */
export function createSchoolPage() {
  const nativeView: { current: unknown } = { current: null };
  let number = 0;
  let answerQuestion: ((answer?: PageAnswer) => void) | undefined;
  let isPatient = false;
  let patience: ReturnType<typeof setTimeout> | undefined;

  function forget() {
    clearTimeout(patience);
    answerQuestion = undefined;
  }
  function settle(answer?: PageAnswer) {
    const settled = answerQuestion;
    forget();
    settled?.(answer);
  }

  function beImpatient() {
    clearTimeout(patience);
    if (answerQuestion) patience = setTimeout(settle, PATIENCE);
  }

  return {
    /** The phone's own view, for a native module that works in it. */
    nativeView,
    holdNativeView: (view: unknown) => void (nativeView.current = view),
    /**
     * Puts a script into the page that ends in a message with the question's number. Resolves without an answer
     * when the page keeps silent.
     */
    async ask(put: (attempt: number) => unknown): Promise<PageAnswer | undefined> {
      forget();
      const answer = new Promise<PageAnswer | undefined>((resolve) => (answerQuestion = resolve));
      const asked = ++number;
      isPatient = false;
      await put(asked);
      if (asked === number && !isPatient) beImpatient();
      return answer;
    },
    /** Also while the student chooses a term in the page. */
    isWaiting: () => answerQuestion !== undefined,
    isWaitingFor: (attempt: unknown) => answerQuestion !== undefined && attempt === number,
    /** Late answers, to a question that nobody waits for any more, are dropped. */
    take(attempt: unknown, answer: PageAnswer) {
      if (attempt === number) settle(answer);
    },
    /** The page has asked the student something. */
    waitAsLongAsItTakes() {
      isPatient = true;
      clearTimeout(patience);
    },
    /** The student has answered, and it's the page's turn again. */
    waitNoLonger() {
      isPatient = false;
      beImpatient();
    },
    forget,
  };
}
