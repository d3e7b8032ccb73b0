(() => {
  // The tables stand in the innermost page; its data tell more than the drawn lines.
  const frames = [window, ...[...document.querySelectorAll('iframe')].map((frame) => frame.contentWindow)];
  return { terms: frames.find((frame) => frame?.practiceGrades)?.practiceGrades ?? [] };
})();
