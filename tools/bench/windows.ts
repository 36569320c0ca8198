// The trading windows and the street's timed jobs, in the real page and a town of five years.
import type { Page } from "playwright-core";
import { daysPerYear, hoursPerDay } from "../../src/core/time";
import { openGamePage } from "../game-page";
import { type Figure, median } from "./figures";

export async function measure(): Promise<Figure[]> {
  const game = await openGamePage({ width: 1280, height: 720 });
  try {
    await game.open("seed=1&autostart&frames=0&view=160&nofx");
    await game.reach("farmer");
    await game.page.evaluate((hours) => window.__game.sim.step(hours), 5 * daysPerYear * hoursPerDay);
    return await windowFigures(game.page);
  } finally {
    await game.close();
  }
}

export async function windowFigures(page: Page): Promise<Figure[]> {
  const { tabs, job } = await page.evaluate(() => {
    const game = window.__game;
    const samples = (work: () => unknown) =>
      Array.from({ length: 21 }, () => {
        const start = performance.now();
        work();
        return performance.now() - start;
      });
    const tabs = [() => game.openMarket("sell"), () => game.openBiz()].flatMap((open) => {
      open();
      return [...document.querySelectorAll<HTMLElement>(".modal .tab")].map((tab) => {
        tab.click();
        const times = samples(() => {
          game.hud.marketRender?.();
          // Reading a size makes the page lay the new markup out.
          return game.hud.modal?.offsetHeight;
        });
        return { name: tab.textContent, times };
      });
    });
    game.closeUI(true);
    const job = samples(() => {
      game.buildingLife.windowLights(game.lightMask);
      game.buildingLife.chimneySmoke();
      game.buildingLife.findOwners();
      game.signs.rebuild();
    });
    return { tabs, job };
  });
  return [
    ...tabs.map(({ name, times }) => ({
      name: `redraw and layout: ${name}`,
      value: median(times),
      unit: "ms",
      budget: 8,
    })),
    { name: "lights, smoke, owners and unchanged signs", value: median(job), unit: "ms", budget: 2 },
  ];
}
