import { firstPass } from './compress-image';

const MEGABYTE = 1_048_576;

test.each([
  [1.5, { compress: 1 }],
  [2, { width: 1920, compress: 0.8 }],
  [3, { width: 1920, compress: 0.8 }],
  [5, { width: 1920, compress: 0.7 }],
  [8, { width: 1920, compress: 0.6 }],
  [8.1, { width: 1920, compress: 0.5 }],
])('a picture of %d MB', (size, pass) => expect(firstPass(size * MEGABYTE)).toEqual(pass));
