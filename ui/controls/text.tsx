import { Children, createContext, isValidElement, use, type ReactNode } from 'react';
import { StyleSheet, Text as PlatformText, type TextProps as PlatformTextProps } from 'react-native';
import { makeStyles } from '@/ui/providers/styles';
import { useFont } from '@/ui/providers/font';
import { getFontFamilyStyle } from '@/utils/shell/fonts';

export interface TextProps extends PlatformTextProps {
  /** What the text is for; sets size, weight and colour. `style` wins over it. */
  variant?: 'display' | 'title' | 'heading' | 'body' | 'label' | 'secondary' | 'caption';
  /** Leaves the chosen font out, for signs and code. */
  disableGlobalFont?: boolean;
}

/** A text inside a text takes its look from there. */
const InsideText = createContext(false);

const holdsElement = (children: ReactNode): boolean => Children.toArray(children).some(isValidElement);

/** The app's text: the chosen font, the theme's colour, sizes that follow the phone's setting. */
export function Text({ variant, disableGlobalFont = false, style, children, ...rest }: TextProps) {
  const { fontFamily } = useFont();
  const styles = useStyles();
  const inside = use(InsideText);
  const mixed = holdsElement(children);
  const look = variant ? styles[variant] : !inside && styles.plain;
  return (
    <PlatformText
      lineBreakStrategyIOS="standard"
      textBreakStrategy="simple"
      android_hyphenationFrequency="full"
      {...rest}
      style={[look, !disableGlobalFont && !mixed && getFontFamilyStyle(fontFamily), style]}
    >
      {mixed && !inside ? <InsideText value>{children}</InsideText> : children}
    </PlatformText>
  );
}

const useStyles = makeStyles((theme) =>
  StyleSheet.create({
    plain: { color: theme.text },
    display: { color: theme.text, fontSize: 28, lineHeight: 36, fontWeight: '700' },
    title: { color: theme.text, fontSize: 20, lineHeight: 28, fontWeight: '700' },
    heading: { color: theme.text, fontSize: 17, lineHeight: 24, fontWeight: '600' },
    body: { color: theme.text, fontSize: 16, lineHeight: 24 },
    label: { color: theme.text, fontSize: 15, lineHeight: 20, fontWeight: '500' },
    secondary: { color: theme.textSecondary, fontSize: 14, lineHeight: 20 },
    caption: { color: theme.textHint, fontSize: 12, lineHeight: 16 },
  }),
);
