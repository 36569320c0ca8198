import { spawnSync } from "node:child_process";
import { expect, test } from "vitest";

test("an older Node.js is told in one line which version is needed", () => {
  const versions = { ...process.versions, node: "20.9.0" };
  const pretend = `Object.defineProperty(process, "versions", { value: ${JSON.stringify(versions)} });`;
  const { status, stderr } = spawnSync(
    process.execPath,
    ["--import", `data:text/javascript,${encodeURIComponent(pretend)}`, "tools/run.mjs", "tools/none.ts"],
    { encoding: "utf8" },
  );
  expect(stderr).toMatch(/^Quenmarl needs Node\.js [\d.]+ or later, and this is 20\.9\.0\.\n$/);
  expect(status).toBe(1);
});
