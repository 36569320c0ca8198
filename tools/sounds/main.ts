// `npm run sounds -- [filter] [folder]`: renders every sound of the game at full volume into a file of its own, draws
// their spectrograms on sheets, and prints how long and how loud each is. The filter is a regular expression on the
// sounds' names; the files go to dist/sounds unless a folder is given.
import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { launchBrowser } from "../browser";
import { bundleScript } from "../bundle";
import type { Rendered } from "./page";

const [filter = "", folder = "dist/sounds"] = process.argv.slice(2);
const write = (name: string, base64: string) => writeFileSync(join(folder, name), Buffer.from(base64, "base64"));
const decibels = (level: number) => (20 * Math.log10(level)).toFixed(1).padStart(9);

const script = await bundleScript("tools/sounds/page.ts");
const browser = await launchBrowser();
try {
  const page = await browser.newPage();
  await page.evaluate(script);
  const names = (await page.evaluate<string[]>("takeNames")).filter((name) => new RegExp(filter).test(name));
  if (names.length === 0) throw new Error(`No sound's name matches "${filter}".`);
  mkdirSync(folder, { recursive: true });

  const table = [`${"sound".padEnd(22)}  seconds  peak dB  mean dB  edge dB`];
  for (const name of names) {
    const { wav, seconds, peak, mean, edge } = await page.evaluate<Rendered>(`renderTake(${JSON.stringify(name)})`);
    write(`${name}.wav`, wav);
    const verdict = peak >= 1 ? "  CLIPS" : seconds === 0 ? "  SILENT" : "";
    table.push(name.padEnd(22) + seconds.toFixed(2).padStart(9) + [peak, mean, edge].map(decibels).join("") + verdict);
  }
  for (const [index, png] of (await page.evaluate<string[]>("finishSheets()")).entries())
    write(`sheet-${index + 1}.png`, png);
  writeFileSync(join(folder, "levels.txt"), `${table.join("\n")}\n`);
  console.log(`${table.join("\n")}\n${folder}`);
} finally {
  await browser.close();
}
