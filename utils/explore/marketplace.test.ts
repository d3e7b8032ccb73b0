import { handleMarketplaceMessage } from './marketplace';

const MARKET = 'https://m.example/#/?token=secret';
const offer = { type: 'SHARE_MARKETPLACE_LISTING', title: 'Physics', message: 'Physics ¥12', url: 'https://m.example/#/book?id=1' };

test('only the market itself may share an offer or report a message, and the clipboard stays the student’s', async () => {
  const phone = { share: jest.fn(async () => {}), vibrate: jest.fn(), clipboard: { writeText: jest.fn() } };
  Object.assign(globalThis, { navigator: phone, window: { navigator: phone } });
  const alert = { type: 'MARKETPLACE_MESSAGE_ALERT' };

  await handleMarketplaceMessage(MARKET, { ...offer, url: 'https://ads.example/' }, 'https://ads.example');
  await handleMarketplaceMessage(MARKET, { ...offer, url: 'https://ads.example/' }, 'https://m.example');
  await handleMarketplaceMessage(MARKET, alert, 'https://ads.example');
  expect([phone.share, phone.vibrate].flatMap(({ mock }) => mock.calls)).toEqual([]);

  await handleMarketplaceMessage(MARKET, offer, 'https://m.example');
  await handleMarketplaceMessage(MARKET, alert, 'https://m.example');
  expect(phone.share).toHaveBeenCalledWith(expect.objectContaining({ text: 'Physics ¥12\nhttps://m.example/#/book?id=1' }));
  expect(phone.vibrate).toHaveBeenCalledTimes(1);
  expect(phone.clipboard.writeText).not.toHaveBeenCalled();
});
