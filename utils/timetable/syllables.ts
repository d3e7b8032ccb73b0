const VOWEL = '[aeiouyàâäáãåæéèêëíìîïóòôöõøœúùûüÿ]';
const CONSONANT = `(?:(?!${VOWEL})\\p{L})`;
/** What a syllable may begin with; sounds that belong together stay so. */
const ONSET = `(?:[bcdfgkpt][lr]|[cpst]h|gn|${CONSONANT})`;

/** The end of a syllable, before one that doesn't end in its vowel. No letter is left alone at the beginning of the word. */
const SYLLABLE = new RegExp(
  `(?:^${VOWEL}\\p{L}${VOWEL}*|(?!^)${VOWEL}+)${CONSONANT}*?(?=${ONSET}${VOWEL}+${CONSONANT})`,
  'giu',
);

/**
 * Marks where long words may be divided (with soft hyphens), so that a narrow card reads "Statis-tiques" and not
 * "Statisti ques". Near enough in every language of Latin letters, and unlike a browser's dictionaries always there.
 */
export const markSyllables = (text: string): string =>
  text.replace(/\p{Script=Latin}{7,}/gu, (word) => word.replace(SYLLABLE, '$&\u00ad'));
