import { Children, createContext, isValidElement, use, type ReactNode } from 'react';
import { PixelRatio, Platform, Text as PlatformText, type TextProps as PlatformTextProps } from 'react-native';
import { useFont } from '@/ui/providers/font';
import { makeStyles } from '@/ui/providers/styles';
import { getFontFamilyStyle } from '@/utils/shell/fonts';
import { Words } from './words';

export interface TextProps extends PlatformTextProps {
  /** What the text is for; sets size, weight and colour. `style` wins over it. */
  variant?: 'display' | 'title' | 'heading' | 'body' | 'label' | 'secondary' | 'caption';
  /** Leaves the chosen font out, for signs and code. */
  disableGlobalFont?: boolean;
}

/** A text inside a text takes its colour from there. */
export const InsideText = createContext(false);

/** For a few centred words: lines of much the same length, never one of a single sign. Android would tear words apart for it. */
export const BALANCED = { textBreakStrategy: 'balanced', android_hyphenationFrequency: 'none' } as const;

const PAGE_TITLES = new Set(['display', 'title']);
/** A heading inside the page, for screen readers that jump from one to the next. */
const SECTION = { 'aria-level': 2 };

/** React Native knows `aria-live` of views alone. */
const SAID_WHEN_CHANGED = { accessibilityLiveRegion: 'polite' } as const;

const holdsElement = (children: ReactNode): boolean =>
  typeof children === 'object' && Children.toArray(children).some(isValidElement);

/**
 * Android keeps to a limit for the letters alone: their lines would move as far apart as if it weren't there. How far it
 * doesn't tell, since it enlarges large letters less.
 */
const NATURAL_LINES = { lineHeight: undefined };

/** The app's text: the chosen font, the theme's colour, a size that follows the phone's setting. */
export function Text({ variant, disableGlobalFont = false, style, children, ...rest }: TextProps) {
  const { fontFamily } = useFont();
  const styles = useStyles();
  const inside = use(InsideText);
  // An icon among the children is a sign of a font of its own, which must not be overruled.
  const mixed = holdsElement(children);
  const Element = mixed || inside ? PlatformText : Words;
  const { maxFontSizeMultiplier: limit } = rest;
  return (
    <Element
      textBreakStrategy="simple"
      android_hyphenationFrequency="full"
      {...(rest.role === 'heading' && variant && !PAGE_TITLES.has(variant) && SECTION)}
      {...(Platform.OS !== 'web' && rest['aria-live'] && SAID_WHEN_CHANGED)}
      {...rest}
      style={[
        !inside && styles.colour,
        variant && styles[variant],
        !disableGlobalFont && !mixed && getFontFamilyStyle(fontFamily),
        style,
        !!limit && limit < PixelRatio.getFontScale() && NATURAL_LINES,
      ]}
    >
      {mixed && !inside ? <InsideText value>{children}</InsideText> : children}
    </Element>
  );
}

const useStyles = makeStyles((theme) => ({
  colour: { color: theme.text },
  display: { fontSize: 28, lineHeight: 36, fontWeight: '700' },
  title: { fontSize: 20, lineHeight: 28, fontWeight: '700' },
  heading: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  body: { fontSize: 16, lineHeight: 24 },
  label: { fontSize: 15, lineHeight: 20, fontWeight: '500' },
  secondary: { color: theme.textSecondary, fontSize: 14, lineHeight: 20 },
  caption: { color: theme.textHint, fontSize: 12, lineHeight: 16 },
}));
