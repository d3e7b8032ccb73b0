// Word cards inside the app: one expression, which makes the page of what the app hands it.
// eslint-disable-next-line no-unused-expressions
(React, RN, Host) => {
  const { createElement: draw, useEffect, useState } = React;
  const styles = RN.StyleSheet.create({
    page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 24 },
    card: {
      width: '100%',
      maxWidth: 340,
      minHeight: 240,
      marginBottom: 12,
      borderRadius: 24,
      gap: 12,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: '#0b7285',
    },
    word: { fontSize: 44, fontWeight: '700', color: '#fff' },
    meaning: { fontSize: 18, color: '#d3edf2' },
    button: { minHeight: 48, minWidth: 160, alignItems: 'center', justifyContent: 'center', borderRadius: 12 },
    main: { backgroundColor: '#0b7285' },
    mainLabel: { fontSize: 16, fontWeight: '600', color: '#fff' },
    label: { fontSize: 16, color: '#3c9cb0' },
  });

  const press = (label, isMain, onPress) =>
    draw(
      RN.TouchableOpacity,
      { accessibilityRole: 'button', style: [styles.button, isMain && styles.main], onPress },
      draw(RN.Text, { style: isMain ? styles.mainLabel : styles.label }, label),
    );

  return function WordCards() {
    const [words, setWords] = useState([]);
    const [at, setAt] = useState(0);
    const [isOpen, setOpen] = useState(false);
    useEffect(() => {
      Host.fetch(Host.getParam('words')).then(setWords, Host.goBack);
    }, []);
    const word = words[at];
    if (!word) return draw(RN.ActivityIndicator, { size: 'large', color: '#0b7285', style: styles.page });

    const next = () => {
      setOpen(false);
      setAt((at + 1) % words.length);
    };
    const lookUp = () =>
      Host.openWebView({ url: new URL(`find?q=${encodeURIComponent(word.front)}`, Host.getParam('words')).href });
    return draw(
      RN.View,
      { style: styles.page },
      draw(
        RN.TouchableOpacity,
        { accessibilityRole: 'button', style: styles.card, onPress: () => setOpen(!isOpen) },
        draw(RN.Text, { style: styles.word }, word.front),
        draw(RN.Text, { style: styles.meaning }, isOpen ? word.back : '· · ·'),
      ),
      press(`${at + 1} / ${words.length}  →`, true, next),
      press(`${word.front} ↗`, false, lookUp),
    );
  };
};
