import { Linking } from 'react-native';
import { WebView } from 'react-native-webview';

interface IsolatedPageProps {
  /** Names the page for the screen reader. */
  title: string;
  html: string;
  /** Stands there until the page is drawn. */
  background: string;
}

/** Shows HTML from outside: it runs no script and reaches nothing of the app. Its links open in the browser. */
export function IsolatedPage({ title, html, background }: IsolatedPageProps) {
  return (
    <WebView
      accessibilityLabel={title}
      source={{ html }}
      style={{ flex: 1, backgroundColor: background }}
      javaScriptEnabled={false}
      domStorageEnabled={false}
      setSupportMultipleWindows={false}
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url }) => {
        if (/^(https?|mailto|tel):/i.test(url)) void Linking.openURL(url).catch(() => {});
        return url === 'about:blank';
      }}
    />
  );
}
