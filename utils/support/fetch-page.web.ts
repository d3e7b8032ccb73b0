const FETCH = `onmessage = async ({ data: address }) => {
  const reply = await fetch(address).catch(() => null);
  postMessage(reply?.ok ? await reply.text().catch(() => null) : null);
};`;

/** A megabyte would hold up the page that the student scrolls, so that it arrives beside it. */
export async function fetchPage(address: string): Promise<string | null> {
  const script = URL.createObjectURL(new Blob([FETCH], { type: 'text/javascript' }));
  const worker = new Worker(script);
  const text = await new Promise<string | null>((resolve) => {
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = () => resolve(null);
    worker.postMessage(address);
  });
  worker.terminate();
  URL.revokeObjectURL(script);
  return text;
}
