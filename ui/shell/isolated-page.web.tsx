interface IsolatedPageProps {
  title: string;
  html: string;
  background: string;
}

export const IsolatedPage = ({ title, html, background }: IsolatedPageProps) => (
  <iframe
    title={title}
    srcDoc={html}
    sandbox="allow-popups allow-popups-to-escape-sandbox"
    referrerPolicy="no-referrer"
    style={{ flex: 1, border: 0, width: '100%', backgroundColor: background }}
  />
);
