// The real page in a headless browser at the high preset: its start by phase, a frame's script time, a save, its memory.
import type { Page } from "playwright-core";
import { buildPage } from "../build-page";
import { openGamePage } from "../game-page";
import { type Figure, median } from "./figures";

const flags = "seed=1&frames=0";
const megabyte = 1024 * 1024;

export async function measure(): Promise<Figure[]> {
  const game = await openGamePage({ width: 1280, height: 720 });
  const { page } = game;
  try {
    await page.addInitScript(() => localStorage.setItem("quenmarl-v001-settings", '{"preset":"high"}'));
    await game.open(flags);
    await game.reach("title");
    const start = await startFigures(page);
    await page.click("#t-new");
    await game.reach("farmer");
    const play = [...(await frameFigures(page)), ...(await saveFigures(page)), await memoryFigure(page)];

    await game.open(flags);
    await game.reach("title");
    const [reload] = await startFigures(page);
    const size = { name: "the page's one file", value: Buffer.byteLength(await buildPage()) / 1024, unit: "kB" };
    return [size, ...start, { ...reload, name: "page load to title, with a saved farm" }, ...play];
  } finally {
    await game.close();
  }
}

/** The loading screen marks the moment of each of its texts. */
async function startFigures(page: Page): Promise<Figure[]> {
  const marks = await page.evaluate(() =>
    performance.getEntriesByType("mark").map(({ name, startTime }) => ({ name, startTime })),
  );
  const phases = marks.map(({ startTime }, index) => ({
    name: `  ${marks[index - 1]?.name ?? "Script, renderer and models"}`,
    value: startTime - (marks[index - 1]?.startTime ?? 0),
    unit: "ms",
  }));
  return [
    { name: "page load to title", value: marks[marks.length - 1].startTime, unit: "ms", budget: 10_000 },
    ...phases,
  ];
}

/** In the middle of the town at noon, once the trees have been built. Draw calls are skipped: they are the GPU's time. */
async function frameFigures(page: Page): Promise<Figure[]> {
  const times = await page.evaluate(() => {
    const game = window.__game;
    const skip = () => {};
    const skipped = { drawElements: skip, drawArrays: skip, drawElementsInstanced: skip, drawArraysInstanced: skip };
    Object.assign(game.renderer.gl, skipped, { clear: skip, blitFramebuffer: skip });
    game.sim.skipTo(12);
    game.player.spawnAt(540, 509);
    game.player.yaw = Math.PI / 2;
    game.skipFrames(600, 1 / 60);
    game.lights.finish();
    return Array.from({ length: 600 }, () => {
      const start = performance.now();
      game.testFrames(1, 1 / 60);
      return performance.now() - start;
    });
  });
  return [
    { name: "a frame's script in the town, median", value: median(times), unit: "ms", budget: 4 },
    { name: "  the slowest of 600", value: Math.max(...times), unit: "ms" },
  ];
}

async function saveFigures(page: Page): Promise<Figure[]> {
  const { ms, characters } = await page.evaluate(async () => {
    const game = window.__game;
    const start = performance.now();
    game.save();
    const ms = performance.now() - start;
    await game.saveP;
    return { ms, characters: JSON.stringify(game.gatherRecord()).length };
  });
  return [
    { name: "a new farm's save", value: characters / 1024, unit: "kB" },
    { name: "  holds the page up for", value: ms, unit: "ms" },
  ];
}

/** Objects and typed arrays after a collection. What the GPU holds is not seen from here. */
async function memoryFigure(page: Page): Promise<Figure> {
  const session = await page.context().newCDPSession(page);
  await session.send("HeapProfiler.collectGarbage");
  const { usedSize, backingStorageSize } = await session.send("Runtime.getHeapUsage");
  return { name: "memory of the page's script in play", value: (usedSize + backingStorageSize) / megabyte, unit: "MB" };
}
