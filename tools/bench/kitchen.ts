// The crafting window and the idle kitchen, in the real page.
import type { Page } from "playwright-core";
import { farmLayout } from "../../src/core/valley/layout";
import { openGamePage } from "../game-page";
import { type Figure, median } from "./figures";

export async function measure(): Promise<Figure[]> {
  const game = await openGamePage({ width: 1280, height: 720 });
  try {
    await game.open("seed=1&autostart&frames=0&view=160&nofx");
    await game.reach("farmer");
    return await kitchenFigures(game.page);
  } finally {
    await game.close();
  }
}

export async function kitchenFigures(page: Page): Promise<Figure[]> {
  const { redraws, idleFrames } = await page.evaluate((house) => {
    const game = window.__game;
    const { world, farm, kitchen, ents } = game;
    const { B } = window.__qm;
    const samples = (work: () => unknown) =>
      Array.from({ length: 41 }, () => {
        const start = performance.now();
        work();
        return performance.now() - start;
      });

    const [x, y, z] = game.player.pos.map(Math.floor);
    for (let chest = 0; chest < 6; chest++) {
      world.set(x - 3 + chest, y, z + 2, B.chest);
      Object.assign(farm.chestAt(x - 3 + chest, y, z + 2).items, {
        logs: 20,
        stone: 20,
        sand: 20,
        coal: 9,
        planks: 20,
      });
    }
    world.set(x - 2, y, z, B.workbench);
    world.set(x + 2, y, z, B.furnace);
    game.openCraft({ station: "bench" });
    document.querySelector<HTMLElement>('[data-key="filter:all"]')?.click();
    const redraws = samples(() => {
      // As after a Make, every row that takes planks has something new to say.
      farm.add("planks", 1);
      game.hud.marketRender?.();
      return game.hud.modal?.offsetHeight;
    });
    game.closeUI(true);

    const idleFrames = samples(() => {
      for (let frame = 0; frame < 100; frame++) {
        ents.begin();
        kitchen.update(1 / 60);
        kitchen.draw(ents);
        kitchen.drawStove(ents, house.x0 + 8, y, house.z0 + 1, 0);
        kitchen.drawFridge(ents, house.x0 + 6, y, house.z0 + 1, 0, true);
        kitchen.drawPantry(ents, house.x0 + 5, y, house.z0 + 1, 0);
        kitchen.fires();
        game.larders.update(1 / 60);
      }
    });
    return { redraws, idleFrames };
  }, farmLayout.house);
  return [
    { name: "Crafting tab with six chests: redraw and layout", value: median(redraws), unit: "ms", budget: 8 },
    { name: "idle kitchen, a frame", value: median(idleFrames) / 100, unit: "ms", budget: 0.05 },
  ];
}
