import { useEffect, useState, type ReactNode } from 'react';

interface SignFontProps {
  /** Fetches the font. */
  load: () => Promise<unknown>;
  /** Keeps the sign's place meanwhile. */
  place?: ReactNode;
  children: ReactNode;
}

const loading = new Map<SignFontProps['load'], Promise<unknown>>();
const loaded = new Set<SignFontProps['load']>();

/** One request for all signs: whoever asks Expo a second time is told that the font is there while it still comes. */
export async function loadOnce(load: SignFontProps['load']) {
  const request = loading.get(load) ?? load();
  loading.set(load, request);
  try {
    await request;
    loaded.add(load);
  } catch {
    // The next sign asks again.
    loading.delete(load);
  }
  return loaded.has(load);
}

/** Holds a sign back until its font is there: in its place a browser on a slow line shows a box. */
export function SignFont({ load, place, children }: SignFontProps) {
  const [isThere, setThere] = useState(() => loaded.has(load));
  useEffect(() => {
    void loadOnce(load).then(setThere);
  }, [load]);
  return isThere ? children : place;
}
