/** The key of the entry that was used longest ago, and before the time `before`; the first of equals. */
export function longestUnused(entries: ReadonlyMap<string, { used: number }>, before = Infinity): string | null {
  let oldest: string | null = null;
  let oldestUse = before;
  for (const [key, { used }] of entries) {
    if (used >= oldestUse) continue;
    oldest = key;
    oldestUse = used;
  }
  return oldest;
}
