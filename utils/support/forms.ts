import type { CreateFeedbackBody, FeedbackAttachment, FeedbackMeta } from '@/api/feedback';
import type { CreateSubmissionBody, SubmissionTexts } from '@/api/explore-submissions';
import type { TextKey, TextParams } from '@/i18n/texts';
import { readTypedAddress } from '@/utils/import/address';
import { parseUrl } from '@/utils/import/context';

/** What a student writes to us about; each has a form and a list of its own. */
export type SupportTopic = 'feedback' | 'adaptation' | 'feature' | 'demand';

export const EMPTY_TEXTS = {
  problem: '',
  school: '',
  systemUrl: '',
  username: '',
  password: '',
  remark: '',
  contact: '',
  nameZh: '',
  nameEn: '',
  descriptionZh: '',
  descriptionEn: '',
  codeOrLink: '',
  wish: '',
};

export type SupportTexts = typeof EMPTY_TEXTS;
export type FieldName = keyof SupportTexts;

export interface SupportField {
  name: FieldName;
  /** A field without one belongs to the label above it. */
  label?: TextKey;
  hint?: TextKey;
  placeholder: TextKey;
  maxLength: number;
  /** One plain line, unless something else is said. */
  input?: 'lines' | 'address' | 'account' | 'password' | 'contact';
}

interface Topic {
  tab: TextKey;
  tipTitle: TextKey;
  tip: TextKey;
  fields: readonly SupportField[];
  /** What has to be filled in; of several names one is enough. */
  needs: readonly (readonly FieldName[])[];
  /** Screenshots go along. */
  takesPictures?: { hint?: TextKey };
  submit: TextKey;
  sent: TextKey;
  /** Where the server gives no reason. */
  failed: TextKey;
  list: TextKey;
  emptyList: TextKey;
}

const CONTACT: SupportField = {
  name: 'contact',
  label: 'feedback.contactLabel',
  placeholder: 'feedback.contactPlaceholder',
  maxLength: 200,
  input: 'contact',
};

export const TOPICS: Record<SupportTopic, Topic> = {
  feedback: {
    tab: 'feedback.tabFeedback',
    tipTitle: 'feedback.feedbackTipTitle',
    tip: 'feedback.feedbackTipContent',
    fields: [
      {
        name: 'problem',
        label: 'feedback.feedbackContentLabel',
        placeholder: 'feedback.feedbackContentPlaceholder',
        maxLength: 5000,
        input: 'lines',
      },
      CONTACT,
    ],
    needs: [['problem']],
    takesPictures: {},
    submit: 'feedback.submitFeedback',
    sent: 'feedback.submitSuccess',
    failed: 'feedback.submitFailed',
    list: 'feedback.myFeedback',
    emptyList: 'feedback.noFeedback',
  },
  adaptation: {
    tab: 'feedback.tabAdaptation',
    tipTitle: 'feedback.adaptationTipTitle',
    tip: 'feedback.adaptationTipContent',
    fields: [
      { name: 'school', label: 'feedback.schoolLabel', placeholder: 'feedback.schoolPlaceholder', maxLength: 100 },
      {
        name: 'systemUrl',
        label: 'feedback.systemUrlLabel',
        placeholder: 'feedback.systemUrlPlaceholder',
        maxLength: 500,
        input: 'address',
      },
      {
        name: 'username',
        label: 'feedback.usernameLabel',
        placeholder: 'feedback.usernamePlaceholder',
        maxLength: 100,
        input: 'account',
      },
      {
        name: 'password',
        label: 'feedback.passwordLabel',
        placeholder: 'feedback.passwordPlaceholder',
        maxLength: 100,
        input: 'password',
      },
      {
        name: 'remark',
        label: 'feedback.remarkLabel',
        placeholder: 'feedback.remarkPlaceholder',
        maxLength: 1000,
        input: 'lines',
      },
      CONTACT,
    ],
    needs: [['school'], ['systemUrl'], ['username'], ['password']],
    takesPictures: { hint: 'feedback.attachmentHint' },
    submit: 'feedback.submitAdaptation',
    sent: 'feedback.submitSuccess',
    failed: 'feedback.submitFailed',
    list: 'feedback.myRequests',
    emptyList: 'feedback.noRequests',
  },
  feature: {
    tab: 'featureSubmit.tabFeature',
    tipTitle: 'featureSubmit.featureTipTitle',
    tip: 'featureSubmit.featureTipContent',
    fields: [
      {
        name: 'nameZh',
        label: 'featureSubmit.featureNameLabel',
        hint: 'featureSubmit.nameHint',
        placeholder: 'featureSubmit.nameZhPlaceholder',
        maxLength: 100,
      },
      { name: 'nameEn', placeholder: 'featureSubmit.nameEnPlaceholder', maxLength: 100 },
      {
        name: 'descriptionZh',
        label: 'featureSubmit.descLabel',
        placeholder: 'featureSubmit.descPlaceholder',
        maxLength: 500,
        input: 'lines',
      },
      { name: 'descriptionEn', placeholder: 'featureSubmit.descEnPlaceholder', maxLength: 500, input: 'lines' },
      {
        name: 'codeOrLink',
        label: 'featureSubmit.codeOrLinkLabel',
        hint: 'featureSubmit.codeOrLinkHint',
        placeholder: 'featureSubmit.codeOrLinkPlaceholder',
        maxLength: 10_000,
        input: 'lines',
      },
    ],
    needs: [['nameZh', 'nameEn'], ['codeOrLink']],
    submit: 'featureSubmit.submitFeature',
    sent: 'featureSubmit.submitSuccess',
    failed: 'featureSubmit.submitFailed',
    list: 'featureSubmit.mySubmissions',
    emptyList: 'featureSubmit.noSubmissions',
  },
  demand: {
    tab: 'featureSubmit.tabDemand',
    tipTitle: 'featureSubmit.demandTipTitle',
    tip: 'featureSubmit.demandTipContent',
    fields: [
      {
        name: 'wish',
        label: 'featureSubmit.demandContentLabel',
        placeholder: 'featureSubmit.demandContentPlaceholder',
        maxLength: 5000,
        input: 'lines',
      },
    ],
    needs: [['wish']],
    submit: 'featureSubmit.submitDemand',
    sent: 'featureSubmit.submitSuccess',
    failed: 'featureSubmit.submitFailed',
    list: 'featureSubmit.mySubmissions',
    emptyList: 'featureSubmit.noSubmissions',
  },
};

export const readTopic = (name: string | undefined): SupportTopic =>
  name && Object.hasOwn(TOPICS, name) ? (name as SupportTopic) : 'feedback';

/** Whether everything is filled in that we can't do without. */
export const isComplete = (topic: SupportTopic, texts: SupportTexts): boolean =>
  TOPICS[topic].needs.every((names) => names.some((name) => texts[name].trim() !== ''));

/** The address of a school's system as it can be opened; nothing when there can't be such a page. */
export function readSystemAddress(typed: string): string | undefined {
  const address = readTypedAddress(typed);
  // Some browsers take a blank for a part of the host's name.
  const hasHost = /^https?:\/\/[^\s/?#]+([/?#]|$)/i.test(address);
  return hasHost && parseUrl(address) ? address : undefined;
}

/** How a request to support a school is written, in every language: whoever reads it sorts it by these words. */
const REQUEST = '[系统适配]\n';
const REQUEST_LINES = [
  ['学校', 'feedback.schoolLabel'],
  ['教务系统网址', 'feedback.systemUrlLabel'],
  ['学号/账号', 'feedback.usernameLabel'],
  ['密码', 'feedback.passwordLabel'],
  ['备注', 'feedback.remarkLabel'],
] as const satisfies [word: string, label: TextKey][];

function writeAdaptation({ school, username, password, remark }: SupportTexts, address: string): string {
  const values = [school, address, username, password, remark].map((value) => value.trim());
  const lines = REQUEST_LINES.map(([word], place) => `${word}：${values[place]}`);
  return REQUEST + (remark.trim() ? lines : lines.slice(0, -1)).join('\n');
}

/** A ticket as its student reads it: the labels in their language, and a sentence where the server keeps no password. */
export function readTicket(content = '', t: (key: TextKey, params?: TextParams) => string): string {
  const text = content.replaceAll('[CREDENTIALS_REDACTED]', t('feedback.credentialsRedacted'));
  if (!text.startsWith(REQUEST)) return text;
  return REQUEST_LINES.reduce(
    (read, [word, label]) => read.replace(new RegExp(`^${word}：`, 'm'), () => t('common.labelled', { label: t(label), value: '' })),
    text.slice(REQUEST.length),
  );
}

/** `address` is that of the school's system, in a request to support it. */
export function toTicket(
  texts: SupportTexts,
  attachments: FeedbackAttachment[],
  meta: FeedbackMeta,
  address?: string,
): CreateFeedbackBody {
  const contact = texts.contact.trim();
  return {
    content: address ? writeAdaptation(texts, address) : texts.problem.trim(),
    importance: address ? 'high' : 'medium',
    ...(contact && { contact }),
    attachments,
    meta,
  };
}

export function toSubmission(topic: 'feature' | 'demand', texts: SupportTexts): CreateSubmissionBody {
  if (topic === 'demand') return { type: 'demand', content: texts.wish.trim() };
  const description = inLanguages(texts.descriptionZh, texts.descriptionEn);
  return {
    type: 'feature',
    title_i18n: inLanguages(texts.nameZh, texts.nameEn),
    ...(Object.keys(description).length > 0 && { description_i18n: description }),
    code_or_link: texts.codeOrLink.trim(),
  };
}

const inLanguages = (chinese: string, english: string): SubmissionTexts =>
  Object.fromEntries(
    [
      ['zh-CN', chinese.trim()],
      ['en-US', english.trim()],
    ].filter(([, text]) => text),
  );
