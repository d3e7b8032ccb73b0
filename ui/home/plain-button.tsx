import { Pressable } from '@/ui/controls/pressable';
import type { PlainButtonProps } from './calendar';

/** A day of the calendar, a class of the day. In the browser a button and nothing else, since there are many of them. */
export const PlainButton = ({ choice, ...rest }: PlainButtonProps) => (
  <Pressable {...rest} {...(choice && { role: 'radio', checked: choice.isChosen })} />
);
