export interface Like {
  liked: boolean;
  count: number;
}

interface Toggle {
  /** As the student sees it now. */
  shown: Like;
  /** Turns the like round on the server, which says how it stands then. */
  send: () => Promise<Like | undefined>;
  show: (like: Like) => void;
}

/**
 * The heart of one post. It answers each tap at once, while one request at a time follows. When the student wants it
 * otherwise by the time of an answer, one more is sent; a failure shows again what the server last said.
 */
export function createLike() {
  /** What the heart shows while a request is on its way. */
  let wanted: Like | undefined;

  return async function toggle({ shown, send, show }: Toggle) {
    const { liked, count } = wanted ?? shown;
    const isUnderWay = wanted !== undefined;
    wanted = { liked: !liked, count: Math.max(0, count + (liked ? -1 : 1)) };
    show(wanted);
    if (isUnderWay) return;

    let known = shown;
    try {
      let asked: Like;
      do {
        asked = wanted;
        known = (await send()) ?? asked;
      } while (wanted.liked !== asked.liked && wanted.liked !== known.liked);
    } finally {
      wanted = undefined;
      show(known);
    }
  };
}
