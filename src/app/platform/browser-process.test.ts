import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { BrowserProcess } from "./browser-process";

afterEach(() => vi.unstubAllEnvs());

test.runIf(process.platform !== "win32")(
  "a browser that ends at once is tried again, and then the player is told what to do",
  async () => {
    const folder = mkdtempSync(join(tmpdir(), "quenmarl-browser-"));
    onTestFinished(() => rmSync(folder, { recursive: true }));
    const program = join(folder, "browser");
    writeFileSync(program, `#!/bin/sh\necho start >> "${folder}/starts"\necho "No display." >&2\nexit 1\n`, {
      mode: 0o755,
    });
    vi.stubEnv("QUENMARL_BROWSER", program);

    const failure = await BrowserProcess.start(folder, []).catch((error: Error) => error.message);
    expect(failure).toMatch(/opened no window\..*npm run web.*No display\./s);
    expect(readFileSync(join(folder, "starts"), "utf8")).toBe("start\n".repeat(3));
  },
);
