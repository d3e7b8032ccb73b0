/** Fetches a piece of the app's code: a screen's, or the texts of a language. It remembers every address that was answered. */
type LoadCode = (address: string) => Promise<void>;

const place = globalThis as unknown as { __loadBundleAsync: LoadCode };
const load = place.__loadBundleAsync;

const answered = new Map<string, number>();

/**
 * Asked for again, a piece was answered by something else than the app's server, such as the sign-in page of a café's
 * network: code that is there isn't asked for. Under a new address it is fetched anew.
 */
place.__loadBundleAsync = async (address) => {
  const times = answered.get(address);
  await load(times ? `${address}${address.includes('?') ? '&' : '?'}again=${times}` : address);
  answered.set(address, (times ?? 0) + 1);
};
