import { afterPaint } from './after-paint';

test('what is called off between the frame and its task doesn’t run any more', async () => {
  const ran: string[] = [];
  globalThis.requestAnimationFrame = (paint) => (paint(0), 1);
  globalThis.cancelAnimationFrame = () => {};
  afterPaint(() => ran.push('kept'));
  afterPaint(() => ran.push('called off'))();
  await new Promise((done) => setTimeout(done, 5));
  expect(ran).toEqual(['kept']);
});
