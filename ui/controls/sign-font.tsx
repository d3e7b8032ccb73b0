import { useEffect, useState, type ReactNode } from 'react';

interface SignFontProps {
  /** Fetches the font; when it is there already, at once. */
  load: () => Promise<unknown>;
  /** Keeps the sign's place meanwhile. */
  place?: ReactNode;
  children: ReactNode;
}

const loaded = new Set<SignFontProps['load']>();

/** Holds a sign back until its font is there: in its place a browser on a slow line shows a box. */
export function SignFont({ load, place, children }: SignFontProps) {
  const [isThere, setThere] = useState(() => loaded.has(load));
  useEffect(() => {
    load().then(
      () => {
        loaded.add(load);
        setThere(true);
      },
      // The next sign asks again.
      () => {},
    );
  }, [load]);
  return isThere ? children : place;
}
