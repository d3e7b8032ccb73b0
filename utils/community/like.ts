export interface Like {
  liked: boolean;
  count: number;
}

interface Toggle {
  /** As the student sees it now. */
  shown: Like;
  /** Turns the like round on the server, which says how it stands then: as `liked` wants it, unless that was news to the phone. */
  send: (liked: boolean) => Promise<Like | undefined>;
  show: (like: Like) => void;
}

/**
 * The heart of one post. It answers each tap at once, while one request at a time follows. When the student wants it
 * otherwise by the time of an answer, one more is sent, and so it is when the like stood otherwise than the phone knew: on
 * another phone, or as a call that came twice has left it. A failure shows again what the server last said.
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
    let surprises = 0;
    try {
      do {
        const asked: Like = wanted;
        known = (await send(asked.liked)) ?? asked;
        if (known.liked !== asked.liked) surprises++;
      } while (wanted.liked !== known.liked && surprises < 2);
    } finally {
      wanted = undefined;
      show(known);
    }
  };
}
