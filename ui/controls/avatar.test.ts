import { avatarColour, initials } from './avatar';

test.each([
  ['Tom Lee', 'TL'],
  ['alice', 'A'],
  ['  林小雨', '林'],
  ['Ana　María José', 'AM'],
  ['🦊 fox', '🦊F'],
  ['   ', '?'],
])('"%s" is drawn as %s', (name, drawn) => {
  expect(initials(name)).toBe(drawn);
});

// Other apps of the same service draw the same student in the same colour.
test.each([
  ['abc', '#722ED1'],
  ['abcdefghijklmnop', '#2F54EB'],
])('%s has the colour %s', (name, colour) => {
  expect(avatarColour(name)).toBe(colour);
});
