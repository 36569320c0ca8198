// The real page in a headless browser at the high preset: its start by phase, a frame's script time, a save, its memory.
import { existsSync, readFileSync } from "node:fs";
import type { CDPSession, Page } from "playwright-core";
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
    const session = await page.context().newCDPSession(page);
    await session.send("Performance.enable", { timeDomain: "threadTicks" });
    await game.open(flags);
    await game.reach("title");
    const start = [...(await startFigures(page)), await threadFigure(session)];
    await showTitleWithoutDrawing(page);
    await page.click("#t-new");
    await game.reach("farmer");
    const play = [...(await frameFigures(page)), ...(await saveFigures(page))];
    const memory = [await heapFigure(session), ...(await processFigures(page))];

    await game.open(flags);
    await game.reach("title");
    const [reload] = await startFigures(page);
    const size = { name: "the page's one file", value: Buffer.byteLength(await buildPage()) / 1024, unit: "kB" };
    return [size, ...start, { ...reload, name: "page load to title, with a saved farm" }, ...play, ...memory];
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
    name: `  ${marks[index - 1]?.name ?? "Script and renderer"}`,
    value: startTime - (marks[index - 1]?.startTime ?? 0),
    unit: "ms",
  }));
  return [
    { name: "page load to title", value: marks[marks.length - 1].startTime, unit: "ms", budget: 10_000 },
    ...phases,
  ];
}

async function threadFigure(session: CDPSession): Promise<Figure> {
  const { metrics } = await session.send("Performance.getMetrics");
  const seconds = metrics.find(({ name }) => name === "ThreadTime")?.value ?? Number.NaN;
  return { name: "processor time of the page's thread until then", value: 1000 * seconds, unit: "ms", budget: 8000 };
}

/** From here on draw calls are skipped: they are the GPU's time. */
function showTitleWithoutDrawing(page: Page): Promise<void> {
  return page.evaluate(() => {
    const game = window.__game;
    const skip = () => {};
    const skipped = { drawElements: skip, drawArrays: skip, drawElementsInstanced: skip, drawArraysInstanced: skip };
    Object.assign(game.renderer.gl, skipped, { clear: skip, blitFramebuffer: skip });
    game.testFrames(30, 1 / 60);
  });
}

/** The first five seconds of play, and then the middle of the town at noon, once the trees have been built. */
async function frameFigures(page: Page): Promise<Figure[]> {
  const { first, town } = await page.evaluate(() => {
    const game = window.__game;
    const timeFrames = (length: number) =>
      Array.from({ length }, () => {
        const start = performance.now();
        game.testFrames(1, 1 / 60);
        return performance.now() - start;
      });
    const first = timeFrames(300);

    game.sim.skipTo(12);
    game.player.spawnAt(540, 509);
    game.player.yaw = Math.PI / 2;
    game.skipFrames(600, 1 / 60);
    game.lights.finish();
    return { first, town: timeFrames(600) };
  });
  return [
    { name: "the first frame of play", value: first[0], unit: "ms" },
    { name: "  the median of the next 299", value: median(first.slice(1)), unit: "ms" },
    { name: "  the slowest of them", value: Math.max(...first.slice(1)), unit: "ms" },
    { name: "a frame's script in the town, median", value: median(town), unit: "ms", budget: 4 },
    { name: "  the slowest of 600", value: Math.max(...town), unit: "ms" },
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
async function heapFigure(session: CDPSession): Promise<Figure> {
  await session.send("HeapProfiler.collectGarbage");
  const { usedSize, backingStorageSize } = await session.send("Runtime.getHeapUsage");
  return { name: "memory of the page's script in play", value: (usedSize + backingStorageSize) / megabyte, unit: "MB" };
}

/** Only where the system tells it. A software GPU keeps in its process what a real one keeps on its card. */
async function processFigures(page: Page): Promise<Figure[]> {
  const session = await page.context().browser()?.newBrowserCDPSession();
  if (!session || !existsSync("/proc/self/smaps_rollup")) return [];
  const { processInfo } = await session.send("SystemInfo.getProcessInfo");
  const largest = (kind: string) =>
    Math.max(...processInfo.filter(({ type }) => type === kind).map(({ id }) => residentMegabytes(id)));
  const [own, gpu] = [largest("renderer"), largest("GPU")];
  return [
    { name: "memory of the page's process", value: own, unit: "MB" },
    { name: "  and of the software GPU's", value: gpu, unit: "MB" },
    { name: "  both", value: own + gpu, unit: "MB", budget: 900 },
  ];
}

/** Pages that processes share are split between them. */
function residentMegabytes(processId: number): number {
  const kilobytes = /^Pss:\s+(\d+)/m.exec(readFileSync(`/proc/${processId}/smaps_rollup`, "utf8"))?.[1];
  return Number(kilobytes) / 1024;
}
