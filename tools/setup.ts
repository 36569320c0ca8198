// What a fresh machine lacks beyond npm's packages: a browser, and for the tests a virtual display.
// Debian's packages are installed where apt-get and the right to use it are there; elsewhere it says what to install.
import { spawnSync } from "node:child_process";
import { findBrowser, findOnPath, noBrowserAdvice } from "../src/app/platform/find-browser";

/** A machine without a browser seldom has fonts, and the compass and the weather card are drawn with emoji. */
const browserPackages = ["chromium", "fonts-dejavu-core", "fonts-noto-color-emoji"];

/** The programs of the virtual display, each with its Debian package. */
const displayPackages = new Map([
  ["Xvfb", "xvfb"],
  ["openbox", "openbox"],
  ["wmctrl", "wmctrl"],
]);

/** Answers the browser's program, installing one first when there is none. */
export function ensureBrowser(): string {
  if (!findBrowser()) installPackages(browserPackages);
  const program = findBrowser();
  if (!program) throw new Error(noBrowserAdvice);
  return program;
}

/** Only Linux has a virtual display; on other systems the desktop shell's journey is skipped. */
export function ensureVirtualDisplay(): void {
  if (process.platform !== "linux") return;
  const missing = () => [...displayPackages].flatMap(([program, name]) => (findOnPath(program) ? [] : [name]));
  if (missing().length > 0) installPackages(missing());
  if (missing().length > 0) throw new Error(`The tests need a virtual display. Install ${missing().join(", ")}.`);
}

/** Does its best; callers look afterwards whether they have what they need. */
function installPackages(names: string[]): void {
  const asRoot = rootPrefix();
  if (!asRoot || !findOnPath("apt-get")) return;
  console.log(`\n== Installing ${names.join(", ")}`);
  const aptGet = (...words: string[]) => {
    const [program, ...rest] = [...asRoot, "env", "DEBIAN_FRONTEND=noninteractive", "apt-get", "-q", ...words];
    spawnSync(program, rest, { stdio: "inherit" });
  };
  aptGet("update");
  aptGet("install", "--yes", "--no-install-recommends", "-o", "DPkg::Lock::Timeout=120", ...names);
}

/** What to put before a command so that it runs as root without a question; null when nothing does. */
function rootPrefix(): string[] | null {
  if (process.getuid?.() === 0) return [];
  return findOnPath("sudo") && spawnSync("sudo", ["-n", "true"]).status === 0 ? ["sudo", "-n"] : null;
}
