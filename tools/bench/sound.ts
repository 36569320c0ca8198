// The sound engine in a real browser, with its graph running.
import { launchBrowser } from "../browser";
import { bundleScript } from "../bundle";
import type { Figure } from "./figures";

export async function measure(): Promise<Figure[]> {
  const script = await bundleScript("tools/bench/sound-page.ts");
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage();
    await page.evaluate(script);
    // A browser lets sound start only after a press.
    await page.keyboard.press("a");
    return await page.evaluate<Figure[]>("measureSound()");
  } finally {
    await browser.close();
  }
}
