/** A page never learns whether another app took an address, so that it opens only those that a browser knows. */
export async function openOutside(address: string): Promise<boolean> {
  const opens = /^(https?|mailto|tel):/i.test(address);
  if (opens) window.open(address, '_blank', 'noopener');
  return opens;
}

export const openInBrowser = openOutside;
