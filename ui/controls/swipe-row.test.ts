import { createSwipes } from './swipe-row';

/** As on a phone: what is set goes to the thread that draws, and can be read a moment later. */
function createPhone() {
  let place = 0;
  const swipes = createSwipes({
    get: () => place,
    set: (next) => void setTimeout(() => (place = typeof next === 'number' ? next : place)),
  });
  return { swipes, rest: () => new Promise((done) => setTimeout(() => done(place))) };
}

test('a row that is drawn aside while another one is open begins closed', async () => {
  const { swipes, rest } = createPhone();
  for (const [by, place] of [
    [-304, -152],
    [-20, -10],
  ]) {
    swipes.touchList();
    swipes.touch(() => {}, 152);
    swipes.begin();
    swipes.draw(by);
    expect(await rest()).toBe(place);
    swipes.settle(by);
  }
});

test('a quick swipe draws its own row aside, also when it is told of before its touch; beside the rows it draws none', () => {
  const { swipes } = createPhone();
  const [touchedBefore, touchedNow] = [jest.fn(), jest.fn()];
  swipes.touchList();
  swipes.touch(touchedBefore, 152);
  swipes.begin();
  swipes.touchList();
  expect(touchedBefore).toHaveBeenLastCalledWith(false);
  swipes.touch(touchedNow, 152);
  expect(touchedNow).toHaveBeenLastCalledWith(true);
});

test('a row closes when its work is done, and leaves another one alone that was drawn aside meanwhile', () => {
  const { swipes } = createPhone();
  const drawAside = () => {
    swipes.touch(() => {}, 152);
    swipes.begin();
    swipes.draw(-304);
    swipes.settle(-304);
  };
  drawAside();
  const closeFirst = swipes.closeLater();
  drawAside();
  closeFirst();
  expect(swipes.close()).toBe(true);
});
