import { useEffect, useRef, useState } from 'react';
import { useLanguage } from '@/ui/providers/language';
import { ensureSignedIn } from '@/utils/account/access';
import { toastError } from '@/utils/dialogs';
import { addToCalendar, createCalendarFile, shareCalendarFile, type CalendarFile } from '@/utils/editing/calendar-export';
import { getRequestErrorMessage } from '@/utils/http/request';
import { isSignedOut } from '@/utils/http/session';
import { createRuns } from '@/utils/shell/runs';
import { useBusy } from '@/utils/shell/use-busy';

const FIRST_OPTIONS = { remind: true, remindMinutes: 15, remindSecond: false, remindSecondMinutes: 5 };

type Step = { at: 'choosing' } | { at: 'creating' } | { at: 'done'; file: CalendarFile };

/** From the options to the calendar file, and on to where the student wants the classes. */
export function useCalendarExport(tableId: string, tableName: string) {
  const { t } = useLanguage();
  const [options, setOptions] = useState({ calendarName: tableName, ...FIRST_OPTIONS });
  const [step, setStep] = useState<Step>({ at: 'choosing' });
  const [isAdding, whileAdding] = useBusy();
  /** Set before the first wait, so that two quick taps are one. */
  const creating = useRef(false);
  const [runs] = useState(createRuns);
  useEffect(() => runs.stop, [runs]);

  /** A file with the former options is none to go on with. */
  function startOver() {
    runs.stop();
    creating.current = false;
    setStep({ at: 'choosing' });
  }

  function change(part: Partial<typeof options>) {
    setOptions((last) => ({ ...last, ...part }));
    startOver();
  }

  async function create() {
    if (creating.current) return;
    creating.current = true;
    const run = runs.start();
    setStep({ at: 'creating' });
    try {
      if (!(await ensureSignedIn())) return run.isCurrent() && startOver();
      const calendarName = options.calendarName.trim();
      const name = calendarName || tableName || t('schedule.schedule');
      const file = await createCalendarFile(tableId, { ...options, calendarName }, name);
      if (!run.isCurrent()) return;
      creating.current = false;
      setStep({ at: 'done', file });
    } catch (error) {
      if (!run.isCurrent()) return;
      startOver();
      if (isSignedOut(error)) return;
      toastError([t('schedule.exportFailed'), getRequestErrorMessage(error, '')].filter(Boolean).join('\n'));
    }
  }

  const add = (file: CalendarFile) => whileAdding(() => addToCalendar(file));

  return { options, change, step, create, share: shareCalendarFile, add, isAdding, startOver };
}
