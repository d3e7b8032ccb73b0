export async function renewIfOutdated(): Promise<boolean> {
  // What the new load would get: on the way, an old copy of this very address may lie, and would ask for it again and again.
  const page = await fetch(location.href, { cache: 'no-store' }).then((reply) => reply.text(), () => '');
  // Only the page's own scripts say which version runs: a screen's may be on its way, and the browser's add-ons have theirs.
  const running = [...document.querySelectorAll('script[defer][src^="/_expo/"]')].map((script) => script.getAttribute('src')!);
  const isOutdated = page.includes('/_expo/static/') && !running.every((address) => page.includes(address));
  if (isOutdated) location.reload();
  return isOutdated;
}
