import { placeCard } from './place-card';

const screen = { width: 390, height: 844 };
const card = { width: 340, height: 200 };

test.each([
  ['below a button in the header', { x: 340, y: 10, width: 40, height: 40 }, 'bottom', { left: 34, top: 58, arrow: { side: 'bottom', left: 316 } }],
  ['above, where there is no room below', { x: 20, y: 780, width: 40, height: 40 }, 'bottom', { left: 16, top: 572, arrow: { side: 'top', left: 24 } }],
  ['below, where there is no room above', { x: 100, y: 60, width: 190, height: 60 }, 'top', { left: 25, top: 128, arrow: { side: 'bottom', left: 170 } }],
  ['over what fills the screen', { x: 0, y: 90, width: 390, height: 700 }, 'bottom', { left: 25, top: 628, arrow: undefined }],
] as const)('the card stands %s', (_, target, wanted, place) => {
  expect(placeCard(target, card, screen, wanted)).toEqual(place);
});
