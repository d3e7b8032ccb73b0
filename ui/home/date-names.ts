import { useDeferredValue } from 'react';
import { formatDate } from '@/i18n/writing';
import { useLanguage } from '@/ui/providers/language';

/** The names for screen readers. They can wait until the first classes are painted. */
export function useSpokenDates(): (date: Date, look: 'month' | 'weekday') => string {
  const { currentLanguage } = useLanguage();
  const isPainted = useDeferredValue(true, false);
  return (date, look) => (isPainted ? formatDate(date, currentLanguage, look) : '');
}
