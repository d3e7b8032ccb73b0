/**
 * A reload mostly brings what is shown already. What says the same stays the same object, in a list each record by
 * itself, so that nothing is drawn again for it.
 */
export function keepUnchanged<Value>(shown: Value, loaded: Value): Value {
  if (JSON.stringify(shown) === JSON.stringify(loaded)) return shown;
  if (!Array.isArray(shown) || !Array.isArray(loaded)) return loaded;
  const known = new Map(shown.map((record) => [JSON.stringify(record), record]));
  return loaded.map((record) => known.get(JSON.stringify(record)) ?? record) as Value;
}
