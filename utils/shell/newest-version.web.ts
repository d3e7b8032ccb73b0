export async function renewIfOutdated(): Promise<boolean> {
  const page = await fetch('/', { cache: 'no-store' }).then((reply) => reply.text(), () => '');
  const known = [...document.scripts].map((script) => script.getAttribute('src') ?? '');
  const isOutdated = page.includes('/_expo/static/') && !known.every((address) => page.includes(address));
  if (isOutdated) location.reload();
  return isOutdated;
}
