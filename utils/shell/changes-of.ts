/** The fields of a form that were changed: only those are sent. */
export const changesOf = <Fields extends object>(before: Fields, now: Fields): Partial<Fields> =>
  Object.fromEntries(Object.entries(now).filter(([key, value]) => value !== before[key as keyof Fields])) as Partial<Fields>;
