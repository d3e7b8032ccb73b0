/** The text of a page on the web; nothing when there is none. */
export async function fetchPage(address: string): Promise<string | null> {
  const reply = await fetch(address);
  return reply.ok ? reply.text() : null;
}
