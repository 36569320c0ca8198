// For tests: where two large records of plain data differ, as a short list that can be read.

/** At most `most` lines such as "sim.weather.temp: 12 became 13". */
export function differences(before: unknown, after: unknown, most = 10): string[] {
  const found: string[] = [];
  const compare = (a: unknown, b: unknown, path: string): void => {
    if (a === b || found.length >= most) return;
    if (typeof a === "object" && typeof b === "object" && a && b) {
      for (const key of new Set([...Object.keys(a), ...Object.keys(b)])) {
        compare(Reflect.get(a, key), Reflect.get(b, key), path ? `${path}.${key}` : key);
      }
    } else {
      found.push(`${path}: ${JSON.stringify(a)?.slice(0, 80)} became ${JSON.stringify(b)?.slice(0, 80)}`);
    }
  };
  compare(before, after, "");
  return found;
}
