import type { ImportPurpose } from '@/api/parse-rules';
import type { Run } from '@/utils/shell/runs';
import { beginProgress, type ParseProgress } from './parse-progress';
import type { WebImport } from './web-import';

/** One press of the extract button, from the school's page to the preview. */
export interface Attempt {
  screen: WebImport;
  /** Every wait goes through its `still`, so that a cancelled attempt ends where it is. */
  run: Run;
  /** The page that was shown at the press. */
  extractionUrl: string;
  schoolId: string;
  systemId: string;
  purpose: ImportPurpose;
}

export function beginAttempt(screen: WebImport): Attempt {
  const { currentUrl, schoolSystemUrl, schoolId, selectedSystemId } = screen.state.get();
  showProgress(screen);
  return {
    screen,
    run: screen.extractionAttempts.start(),
    extractionUrl: currentUrl || schoolSystemUrl,
    schoolId,
    systemId: selectedSystemId,
    purpose: screen.purpose,
  };
}

export const showProgress = ({ state }: WebImport, progress: ParseProgress = beginProgress()) =>
  state.set({ extraction: { at: 'extracting', ...progress } });

/** From where a page comes, for the server that reads it. */
export const sourceOf = ({ schoolId, extractionUrl, systemId }: Attempt) => ({
  school_id: schoolId,
  educational_system_url: extractionUrl,
  educational_system_id: systemId,
});
