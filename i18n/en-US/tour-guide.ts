export const tourGuide = {
  schedule: {
    weekTitle: 'Change Week',
    weekContent: 'Tap the week to jump to another one, or swipe the schedule left or right.',
    timeColumnTitle: 'Class Times',
    timeColumnContent:
      'Each row shows when a period starts and ends. Tap a time to change it to match your school.',
    courseCellTitle: 'Course Grid Actions',
    courseCellContent:
      'Tap a course for details, or hold and drag it to another time. Tap an empty cell to add a course there.',
    settingsTitle: 'Appearance and Settings',
    settingsContent: 'Change the semester, background, colors and skin, or reschedule a whole day.',
    importTitle: 'Import Schedule',
    importContent:
      'Bring in your courses from the school system, an Excel file, an image or a friend’s share phrase.',
    shareTitle: 'Share and Export',
    shareContent: 'Share this schedule with friends, add it to your calendar, or link a partner’s schedule.',
    addTitle: 'Add Course',
    addContent: 'Add a course by hand, with its weeks, periods, classroom and teacher.',
    moreTitle: 'Manage Schedules',
    moreContent: 'Create, switch, reorder and delete your schedules here.',
  },
  scheduleImport: {
    overviewTitle: 'Import Workflow',
    overviewContent:
      'Sign in to your school system, open the page with your schedule, then tap the import button.',
    helpTitle: 'Help and Notices',
    helpContent: 'Not sure what to do next? Tap here for the steps and what each button does.',
    noticeTitle: 'School Import Notice',
    noticeContent: 'Some schools need extra steps. They appear here, so read them before you import.',
    noticeDemo: 'Open “My Schedule”, choose the current semester, then import.',
    navigationTitle: 'Browser Navigation',
    navigationContent: 'Go back, go forward or refresh the page, as in any browser.',
    zoomTitle: 'Adjust Page Zoom',
    zoomContent:
      'Tap − or + to zoom the webpage out or in. Tap the percentage in the middle to reset it to 100%.',
    urlTitle: 'Open a School System URL',
    urlContent: 'Wrong page? Enter the address of your school system yourself.',
    displayTitle: 'Change Page Display',
    displayContent: 'If the page looks incomplete, switch between the mobile and desktop layouts.',
    extractTitle: 'Import the Schedule',
    extractContent: 'Once your schedule is on the screen, tap here to import it.',
  },
};
