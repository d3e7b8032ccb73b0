(async () => {
  // This school draws its timetable from data in the innermost page; the markup alone doesn't tell the weeks.
  const page = document.querySelector('iframe')?.contentWindow;
  let timetable = page?.practiceTimetable;
  if (page?.practiceTerms) {
    const options = page.practiceTerms.map(({ term }, place) => ({ label: term.semester, value: place }));
    const chosen = await window.ScheduleImportUI.select({ title: '要导入哪个学期？', options, selectedValue: 0 });
    if (chosen === null) throw Object.assign(new Error('No term was chosen'), { isUserCancelled: true });
    timetable = page.practiceTerms[chosen];
  }
  return {
    scheduleConfig: timetable?.term ?? {},
    courses: (timetable?.lessons ?? []).map(({ startWeek, endWeek, type, ...lesson }) => ({
      ...lesson,
      weeks: { startWeek, endWeek, type },
    })),
  };
})();
