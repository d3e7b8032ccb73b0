/** "1-2节" and "多云" are short, "Sections 1-2" and "Cloudy" aren't. */
export const hasShortWords = (language: string) => /^(zh|ja|ko)/.test(language);
