import { createSwipes } from './swipe-row';

test('a row that is drawn aside while another one is open begins closed', async () => {
  let place = 0;
  // As on a phone: what is set arrives on the thread that draws, and can be read a moment later.
  const swipes = createSwipes({ get: () => place, set: (next) => void setTimeout(() => (place = Number(next))) });
  async function drawAnother(by: number) {
    swipes.touch(() => {}, 152);
    swipes.begin();
    swipes.draw(by);
    await new Promise((done) => setTimeout(done));
    return place;
  }
  expect(await drawAnother(-304)).toBe(-152);
  expect(await drawAnother(-20)).toBe(-10);
});
