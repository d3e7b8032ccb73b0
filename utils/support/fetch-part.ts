/** The part of a page on the web that the pattern finds; nothing when there is no such page or part. */
export async function fetchPart(address: string, part: RegExp): Promise<string | undefined> {
  const reply = await fetch(address);
  return reply.ok ? part.exec(await reply.text())?.[0] : undefined;
}
