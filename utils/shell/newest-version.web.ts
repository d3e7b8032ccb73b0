import { isFormOpen } from './leave-question';

export async function renewIfOutdated(): Promise<boolean> {
  // What was changed in it would be lost.
  if (isFormOpen()) return false;
  // What the new load would get: on the way, an old copy of this very address may lie, and would ask for it again and again.
  // "reload" also replaces the browser's own, which it keeps where the server can't tell the two apart by size and time.
  const page = await fetch(location.href, { cache: 'reload' }).then((reply) => reply.text(), () => '');
  // Only the page's own scripts say which version runs: a screen's may be on its way, and the browser's add-ons have theirs.
  const running = [...document.querySelectorAll('script[defer][src^="/_expo/"]')].map((script) => script.getAttribute('src')!);
  const isOutdated = page.includes('/_expo/static/') && !running.every((address) => page.includes(address));
  if (isOutdated) location.reload();
  return isOutdated;
}
