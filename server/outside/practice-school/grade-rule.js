(async () => {
  // The tables stand in the innermost page; its data tell more than the drawn lines.
  const frames = [window, ...[...document.querySelectorAll('iframe')].map((frame) => frame.contentWindow)];
  const terms = frames.find((frame) => frame?.practiceGrades)?.practiceGrades ?? [];
  // Without the student service the grades are still worth having.
  const overview = terms.length ? await window.ScheduleImportUI.getVadiAcademicOverview().catch(() => undefined) : undefined;
  return { terms, rankings: overview?.rankings };
})();
