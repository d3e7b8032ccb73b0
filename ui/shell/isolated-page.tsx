import { Linking } from 'react-native';
import { AppWebView } from '@/ui/controls/web-view';

interface IsolatedPageProps {
  html: string;
  /** Stands there until the page is drawn. */
  background: string;
}

/** Shows HTML from outside: it runs no script and reaches nothing of the app. Its links open in the browser. */
export const IsolatedPage = ({ html, background }: IsolatedPageProps) => (
  <AppWebView
    source={{ html }}
    style={{ flex: 1, backgroundColor: background }}
    javaScriptEnabled={false}
    domStorageEnabled={false}
    setSupportMultipleWindows={false}
    originWhitelist={['*']}
    onShouldStartLoadWithRequest={({ url }) => {
      if (/^(https?|mailto|tel):/i.test(url)) Linking.openURL(url).catch(() => {});
      return url === 'about:blank';
    }}
  />
);
