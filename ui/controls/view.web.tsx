import { use, type ComponentType } from 'react';
import type { ViewProps } from 'react-native';
// @ts-expect-error It has no types of its own.
import PlatformView from 'react-native-web/dist/exports/View/index';
import { resolveStyle, sheet } from './element-style';
import { InsideText } from './text';

const WholeView: ComponentType<ViewProps> = PlatformView;

/**
 * What the app's own files get as React Native's `View` in the browser (see metro.config.js). Most boxes only place what
 * they hold, and a screen has hundreds of them: those do without press handling and measuring.
 */
export default function View(props: ViewProps) {
  const { style, children, pointerEvents, 'aria-hidden': isHidden, ...more } = props;
  const isInsideText = use(InsideText);
  if (isInsideText || Object.keys(more).length) return <WholeView {...props} />;
  const [className, inline] = resolveStyle([styles.view$raw, style, pointerEvents && touches[pointerEvents]]);
  return (
    <div aria-hidden={isHidden || undefined} className={className} style={inline}>
      {children}
    </div>
  );
}

/** The same as of every other view. */
const styles = sheet({
  view$raw: {
    alignContent: 'flex-start',
    alignItems: 'stretch',
    backgroundColor: 'transparent',
    border: '0 solid black',
    boxSizing: 'border-box',
    display: 'flex',
    flexBasis: 'auto',
    flexDirection: 'column',
    flexShrink: 0,
    listStyle: 'none',
    margin: 0,
    minHeight: 0,
    minWidth: 0,
    padding: 0,
    position: 'relative',
    textDecoration: 'none',
    zIndex: 0,
  },
});

const touches = sheet({
  auto: { pointerEvents: 'auto' },
  none: { pointerEvents: 'none' },
  'box-none': { pointerEvents: 'box-none' },
  'box-only': { pointerEvents: 'box-only' },
});
