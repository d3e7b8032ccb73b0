export { WeekStrip, type WeekStripProps } from './week-strip.web';
