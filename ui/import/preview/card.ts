import type { Preview } from '@/utils/import/preview';

/** What each card of the preview shows and changes. */
export interface CardProps {
  preview: Preview;
  change: (step: (before: Preview) => Preview) => void;
}
