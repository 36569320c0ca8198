// List work for every frame: in place, so that nothing is allocated.

/** Takes the entries that pass a test out of a list. The others keep their order. */
export function removeWhere<Entry>(list: Entry[], goes: (entry: Entry) => boolean): void {
  let kept = 0;
  for (let i = 0; i < list.length; i++) if (!goes(list[i])) list[kept++] = list[i];
  if (kept < list.length) list.length = kept;
}

export function countWhere<Entry>(list: readonly Entry[], counts: (entry: Entry) => boolean): number {
  let count = 0;
  for (let i = 0; i < list.length; i++) if (counts(list[i])) count++;
  return count;
}
