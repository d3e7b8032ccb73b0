/** Ready colours for texts, lines and plain backgrounds. */
export const SWATCHES: readonly string[] = [
  '#ffffff', '#f5f5f5', '#e0e0e0', '#9e9e9e', '#616161', '#000000', '#1677FF', '#764ba2',
  '#f093fb', '#4facfe', '#43e97b', '#38f9d7', '#fa709a', '#fee140', '#30cfd0', '#330867',
  '#a8edea', '#fed6e3', '#ff9a9e', '#fecfef', '#ffecd2', '#fcb69f',
];
