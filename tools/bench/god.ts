// God Mode's labels and panels, in the real page and a town of two years at the highest speed.
import type { Page } from "playwright-core";
import { meanOf } from "../../src/core/math";
import { daysPerYear, hoursPerDay } from "../../src/core/time";
import { openGamePage } from "../game-page";
import { type Figure, median } from "./figures";

export async function measure(): Promise<Figure[]> {
  const game = await openGamePage({ width: 1280, height: 720 });
  try {
    await game.open("seed=1&autostart&frames=0&view=160&nofx");
    await game.reach("farmer");
    await game.page.evaluate(
      (hours) => {
        window.__game.sim.step(hours);
        window.__game.toggleGod(true);
        window.__game.skipFrames(15, 0.1);
        window.__game.testFrames(1);
      },
      2 * daysPerYear * hoursPerDay,
    );
    return await godFigures(game.page);
  } finally {
    await game.close();
  }
}

export async function godFigures(page: Page): Promise<Figure[]> {
  const frames = 120;
  const tabs = await page.evaluate((count) => {
    const { god, sim, renderer } = window.__game;
    return [...document.querySelectorAll<HTMLElement>(".qmg-tab")].map((tab) => {
      tab.click();
      const times = Array.from({ length: count }, () => {
        sim.step(240 / 30 / 60);
        const start = performance.now();
        god.frame(1 / 60, renderer.viewProj, innerWidth, innerHeight);
        const time = performance.now() - start;
        // As between real frames, the page lays itself out.
        document.body.getBoundingClientRect();
        return time;
      });
      return { name: tab.dataset.id, times };
    });
  }, frames);
  const everyFrame = tabs.flatMap(({ times }) => times);
  // Every sixteenth frame holds a pass, and those are the slowest.
  const passes = (times: number[]) => times.sort((a, b) => b - a).slice(0, Math.floor(frames / 16));
  return [
    { name: "labels and panels, a mean frame", value: meanOf(everyFrame), unit: "ms", budget: 1 },
    ...tabs.map(({ name, times }) => ({
      name: `a frame with a pass: ${name}`,
      value: median(passes(times)),
      unit: "ms",
      budget: 4,
    })),
  ];
}
