(() => {
  // This school draws its timetable from data in the innermost page; the markup alone doesn't tell the weeks.
  const timetable = document.querySelector('iframe')?.contentWindow.practiceTimetable;
  return {
    scheduleConfig: timetable?.term ?? {},
    courses: (timetable?.lessons ?? []).map(({ startWeek, endWeek, type, ...lesson }) => ({
      ...lesson,
      weeks: { startWeek, endWeek, type },
    })),
  };
})();
