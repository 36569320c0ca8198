// Finds the installed browser that draws the game: the one that a setting names, else one on PATH, else one in the
// places where Windows, macOS and Linux usually keep it.
import { accessSync, constants, statSync } from "node:fs";
import { homedir } from "node:os";
import { basename, delimiter, join, resolve } from "node:path";

export const noBrowserAdvice =
  "No browser was found. Install Chromium, Google Chrome or Microsoft Edge, set QUENMARL_BROWSER to its program, or type `npm run web` to play in any other.";

type Environment = Readonly<Record<string, string | undefined>>;

/** Chromium comes last, because on Ubuntu it is a snap (see `isConfined`). */
// biome-ignore format: table
const programNames = [
  "google-chrome", "google-chrome-stable", "chrome", "microsoft-edge", "microsoft-edge-stable", "msedge",
  "chromium", "chromium-browser",
];

/** Null when there is none. A setting that names no program is an error, not a reason to take another browser. */
export function findBrowser(environment: Environment = process.env): string | null {
  const named = environment.QUENMARL_BROWSER;
  if (named) {
    const program = isProgram(named) ? resolve(named) : findOnPath(named, environment);
    if (!program) throw new Error(`QUENMARL_BROWSER names "${named}", which is not a program.`);
    return program;
  }
  const onPath = programNames.map((name) => findOnPath(name, environment)).find((program) => program !== null);
  return onPath ?? usualPlaces(environment).find(isProgram) ?? null;
}

export function findOnPath(name: string, environment: Environment = process.env): string | null {
  const file = process.platform === "win32" && !name.endsWith(".exe") ? `${name}.exe` : name;
  const folders = (environment.PATH ?? "").split(delimiter).filter(Boolean);
  return folders.map((folder) => join(folder, file)).find(isProgram) ?? null;
}

function usualPlaces(environment: Environment): string[] {
  const within = (roots: (string | undefined)[], programs: string[]) =>
    programs.flatMap((program) => roots.flatMap((root) => (root ? [join(root, program)] : [])));

  if (process.platform === "win32") {
    return within(
      [environment.PROGRAMFILES, environment["PROGRAMFILES(X86)"], environment.LOCALAPPDATA],
      [
        "Chromium/Application/chrome.exe",
        "Google/Chrome/Application/chrome.exe",
        "Microsoft/Edge/Application/msedge.exe",
      ],
    );
  }
  if (process.platform === "darwin") {
    const bundles = ["Chromium", "Google Chrome", "Microsoft Edge"].map((name) => `${name}.app/Contents/MacOS/${name}`);
    return within(["/Applications", join(homedir(), "Applications")], bundles);
  }
  const vendorPlaces = ["/opt/google/chrome/chrome", "/opt/microsoft/msedge/msedge"];
  return [...vendorPlaces, ...within(["/usr/bin", "/usr/local/bin", "/snap/bin"], programNames)];
}

/** Whether a program is a snap package, or Ubuntu's stand-in for one. Such a browser may not open the game's folder. */
export function isConfined(program: string): boolean {
  if (program.startsWith("/snap/")) return true;
  return basename(program).startsWith("chromium") && isProgram(`/snap/bin/${basename(program, "-browser")}`);
}

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return statSync(path).isFile();
  } catch {
    return false;
  }
}
