export const notFound = {
  title: 'Page Not Found',
  cuteTitle: "Oops, you've wandered off～",
  hint: 'You can go back or return to the home page',
  goBack: 'Go back',
  home: 'Back to Home',
};
