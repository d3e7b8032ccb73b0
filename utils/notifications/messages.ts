import type { NotificationRecord } from '@/api/user';
import type { LanguageCode } from '@/i18n/languages';
import type { TextKey } from '@/i18n/texts';
import { formatDate, writesDayFirst } from '@/i18n/writing';
import type { IconName } from '@/ui/controls/icon';
import { beginning } from '@/utils/shell/beginning';

export interface MessageSign {
  icon: IconName;
  colour: `#${string}`;
}

/** The first kind whose words stand in a message's type gives its sign. */
const KINDS: readonly (MessageSign & { words: readonly string[]; text: TextKey })[] = [
  { words: ['activity', 'event'], text: 'messages.typeActivity', icon: 'gift', colour: '#ff9500' },
  { words: ['system', 'announce'], text: 'messages.typeAnnouncement', icon: 'megaphone', colour: '#1677FF' },
  { words: ['tip', 'hint'], text: 'messages.typeTip', icon: 'information-circle', colour: '#34c759' },
  { words: ['school', 'parse'], text: 'messages.typeSchedule', icon: 'school', colour: '#5856d6' },
];

const OTHER: MessageSign = { icon: 'notifications', colour: '#1677FF' };

export function getMessageSign(type: string | undefined, t: (key: TextKey) => string): MessageSign {
  const name = (type ?? '').toLowerCase();
  return KINDS.find(({ words, text }) => [...words, t(text).toLowerCase()].some((word) => name.includes(word))) ?? OTHER;
}

const SUMMARY = 28;

export const summarizeMessage = (text: string): string => (text.length > SUMMARY ? `${beginning(text, SUMMARY)}...` : text);

const twoDigits = (number: number) => String(number).padStart(2, '0');

/** "03-07 09:05"; "07/03 09:05" where that would be the third of July. */
export function formatMessageTime(value: string | undefined, language: LanguageCode): string {
  const time = new Date(value ?? '');
  if (Number.isNaN(time.getTime())) return '';
  if (writesDayFirst(language)) return formatDate(time, language, 'shortMoment');
  const [month, day, hours, minutes] = [time.getMonth() + 1, time.getDate(), time.getHours(), time.getMinutes()].map(twoDigits);
  return `${month}-${day} ${hours}:${minutes}`;
}

/** What everybody got can't be deleted by one. */
export const isBroadcast = ({ id }: Pick<NotificationRecord, 'id'>): boolean => id.startsWith('broadcast_');

/** Where a message's button leads; nothing for an address that a message has no business to open. */
export function getActionTarget(type: NotificationRecord['action_type'], value: string): string | undefined {
  if (type === 'path') {
    const path = /^[\w-]+([/?]|$)/.test(value) ? `/${value}` : value;
    return /^\/(?![/\\])/.test(path) ? path : undefined;
  }
  return /^(javascript|data|file|content|blob|vbscript|about):/i.test(value) || !/^[a-z][\w+.-]*:/i.test(value) ? undefined : value;
}
