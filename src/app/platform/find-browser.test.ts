import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test } from "vitest";
import { findBrowser } from "./find-browser";

test.runIf(process.platform !== "win32")("the setting wins over PATH, and only programs count", () => {
  const PATH = mkdtempSync(join(tmpdir(), "quenmarl-path-"));
  onTestFinished(() => rmSync(PATH, { recursive: true }));
  writeFileSync(join(PATH, "chromium"), "", { mode: 0o644 });
  for (const name of ["chromium-browser", "microsoft-edge", "mine"])
    writeFileSync(join(PATH, name), "", { mode: 0o755 });

  expect(findBrowser({ PATH })).toBe(join(PATH, "microsoft-edge"));
  expect(findBrowser({ PATH, QUENMARL_BROWSER: "mine" })).toBe(join(PATH, "mine"));
  expect(() => findBrowser({ PATH, QUENMARL_BROWSER: join(PATH, "missing") })).toThrow("not a program");
});
