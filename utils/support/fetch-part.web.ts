const FETCH = `onmessage = async ({ data: { address, part } }) => {
  const reply = await fetch(address).catch(() => null);
  const page = reply?.ok ? await reply.text().catch(() => '') : '';
  postMessage(part.exec(page)?.[0]);
};`;

/** Handing over a whole megabyte would hold up the page that the student scrolls: it is searched beside that page. */
export async function fetchPart(address: string, part: RegExp): Promise<string | undefined> {
  const script = URL.createObjectURL(new Blob([FETCH], { type: 'text/javascript' }));
  const worker = new Worker(script);
  const found = await new Promise<string | undefined>((resolve) => {
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = () => resolve(undefined);
    worker.postMessage({ address, part });
  });
  worker.terminate();
  URL.revokeObjectURL(script);
  return found;
}
