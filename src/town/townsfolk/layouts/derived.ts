// Results that follow from one layout or area alone. They are worked out when first asked for, and go when it goes.

export function derived<Source extends object, Result>(work: (source: Source) => Result): (source: Source) => Result {
  const known = new WeakMap<Source, { result: Result }>();
  return (source) => {
    let entry = known.get(source);
    if (!entry) {
      entry = { result: work(source) };
      known.set(source, entry);
    }
    return entry.result;
  };
}
