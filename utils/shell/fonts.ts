import type { TextStyle } from 'react-native';

/** A style that sets the font family; nothing while the system's own font is in use. */
export const getFontFamilyStyle = (fontFamily?: string): TextStyle | undefined =>
  fontFamily ? { fontFamily } : undefined;
