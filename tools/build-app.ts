// The application folder: the desktop shell, its bridge script, its icon and the page. `node main.mjs` runs it.
import { mkdir, writeFile } from "node:fs/promises";
import { join, resolve } from "node:path";
import { applicationFiles } from "../src/app/app";
import { bundleScript } from "./bundle";
import { iconFile } from "./icon";

/** Answers the path of the shell's entry. */
export async function buildApp(folder: string, page: string): Promise<string> {
  const entry = resolve(folder, "main.mjs");
  await mkdir(folder, { recursive: true });
  await writeFile(entry, await bundleScript("src/app/main.ts", { platform: "node", format: "esm" }));
  await writeFile(join(folder, applicationFiles.bridgeScript), await bundleScript("src/app/bridge-script.ts"));
  await writeFile(join(folder, applicationFiles.icon), iconFile());
  await writeFile(join(folder, applicationFiles.page), page);
  return entry;
}
