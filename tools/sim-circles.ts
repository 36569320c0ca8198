// The town's folders may need each other only within one subject (`economy`, `people` and so on): a circle that leaves
// its subject is how everything comes to depend on everything. The linter knows no folders, so this looks at them.
// `kernel` names all records and `assembly` calls all steps, so the two stand aside; a leaf that several subjects use
// belongs in `common`.
import { readdirSync, readFileSync } from "node:fs";
import { dirname, join, posix } from "node:path";

const standingAside = new Set(["kernel", "assembly"]);

/** Each circle as a line that names its folders. */
export function circlesBetweenSubjects(root = "src/sim"): string[] {
  const needs = new Map<string, Set<string>>();
  for (const path of readdirSync(root, { recursive: true, encoding: "utf8" })) {
    const file = path.replaceAll("\\", "/");
    const folder = dirname(file);
    if (!file.endsWith(".ts") || /\.test\.ts$|(^|\/)test-/.test(file) || standingAside.has(subjectOf(folder))) continue;
    for (const [, specifier] of readFileSync(join(root, file), "utf8").matchAll(/ from "(\.[^"]+)"/g)) {
      const needed = posix.dirname(posix.join(folder, specifier));
      if (needed.startsWith("..") || needed === folder || standingAside.has(subjectOf(needed))) continue;
      needs.set(folder, (needs.get(folder) ?? new Set()).add(needed));
    }
  }
  const reach = new Map([...needs.keys()].map((folder) => [folder, reachedFrom(folder, needs)]));
  const circles = [...reach].map(([folder, reached]) =>
    [...reached].filter((other) => reach.get(other)?.has(folder)).sort(),
  );
  const leaving = circles.filter((folders) => new Set(folders.map(subjectOf)).size > 1);
  return [...new Set(leaving.map((folders) => folders.join(", ")))];
}

function subjectOf(folder: string): string {
  return folder.split("/")[0];
}

function reachedFrom(start: string, needs: ReadonlyMap<string, ReadonlySet<string>>): Set<string> {
  const reached = new Set<string>();
  const waiting = [start];
  for (let folder = waiting.pop(); folder !== undefined; folder = waiting.pop()) {
    for (const next of needs.get(folder) ?? []) {
      if (reached.has(next)) continue;
      reached.add(next);
      waiting.push(next);
    }
  }
  return reached;
}
