// What the crowd, the yards and the greetings cost a frame in the real page: on the way into town, at noon, at the fair.
// It counts the processor's time of the page's thread, with collections and with compiled code being put in place. By the
// clock, the dearest frame is one in which the thread waited for a core: the page's workers and compilers want them too.

import type { Page } from "playwright-core";
import type {} from "../../src/game/debug";
import { openGamePage } from "../game-page";
import type { Figure } from "./figures";
import { skipDrawing } from "./page-play";

/** Where the farmer is taken in 600 frames, at a time in hours since the town's founding. */
type Outing = Record<"hours" | "fromX" | "toX" | "z", number>;

const walk = { fromX: 380, toX: 560, z: 509.5 };

export async function measure(): Promise<Figure[]> {
  const game = await openGamePage({ width: 480, height: 270 });
  const { page } = game;
  try {
    await page.addInitScript(skipDrawing);
    await game.open("seed=1&frames=0&view=160&nofx");
    await game.reach("title");
    await page.evaluate(rehearse);
    await page.locator("#t-new").dispatchEvent("click");
    await game.reach("farmer");
    const arrival = await measureFrames(page, { hours: 12, ...walk });
    const noon = await measureFrames(page, { hours: 36, fromX: 548, toX: 548, z: 509.5 });
    const fair = await measureFrames(page, { hours: 18 * 24 + 15, fromX: 572, toX: 572, z: 446 });
    const later = await measureFrames(page, { hours: 19 * 24 + 12, ...walk });
    return [
      { name: "a page's first crowd", value: arrival.first, unit: "ms" },
      { name: "the dearest frame of a walk into town", value: arrival.worst, unit: "ms", budget: 4.5 },
      { name: "the dearest but for one in a hundred", value: arrival.rare, unit: "ms", budget: 4.5 },
      { name: "the dearest by the clock", value: arrival.longest, unit: "ms" },
      { name: "a later walk's dearest frame", value: later.worst, unit: "ms", budget: 4.5 },
      { name: "the dearest but for one in a hundred", value: later.rare, unit: "ms", budget: 4.5 },
      { name: "the dearest by the clock", value: later.longest, unit: "ms" },
      { name: "a frame at noon in town", value: noon.median, unit: "ms", budget: 1.5 },
      { name: "people drawn in it", value: noon.people, unit: "" },
      { name: "a frame at the fair", value: fair.median, unit: "ms", budget: 1.5 },
      { name: "people drawn in it", value: fair.people, unit: "" },
    ];
  } finally {
    await game.close();
  }
}

/** Runs in the page, whose title stands until the town has rehearsed and the workers' models have come. */
async function rehearse() {
  const game = window.__game;
  const until = performance.now() + 10_000;
  do {
    game.testFrames(1, 1 / 60);
    await new Promise((resolve) => setTimeout(resolve));
  } while (performance.now() < until || !game.rehearsal?.next().done);
}

interface TraceEvent {
  name: string;
  args: { data?: { functionName?: string } };
  /** By the clock, and by the thread's own; in microseconds. */
  dur: number;
  tdur: number;
}

/** Only a trace tells a thread's own time. */
async function measureFrames(page: Page, outing: Outing) {
  const browser = page.context().browser();
  await browser?.startTracing(page, { categories: ["devtools.timeline"] });
  const people = await page.evaluate(showFrames, outing);
  const trace: { traceEvents: TraceEvent[] } = JSON.parse(String(await browser?.stopTracing()));
  const frames = trace.traceEvents.filter(({ args }) => args.data?.functionName === "showTown");
  // The first frame places everybody anew, as the title's first does: it is no step of the walk.
  const [first, ...steps] = frames.map(({ tdur }) => tdur / 1000);
  steps.sort((a, b) => a - b);
  const longest = Math.max(...frames.slice(1).map(({ dur }) => dur / 1000));
  return { first, median: steps[300], rare: steps[592], worst: steps[598], longest, people };
}

/** Runs in the page. Of each frame only `showTown` is measured. Answers how many people the last one drew. */
async function showFrames({ hours, fromX, toX, z }: Outing): Promise<number> {
  const game = window.__game;
  const { sim, ents, street, player, renderer } = game;
  const dt = 1 / 60;
  let drawn: typeof game.peopleDrawn = [];
  function showTown() {
    game.townsfolk.draw(ents, dt, drawn);
    game.yardLife.draw(ents, dt);
    game.greet.frame(dt, renderer);
  }
  // As the frames behind the title and in play's first seconds do, which are not drawn here.
  while (ents.buildNextModel());
  sim.step(hours - sim.time.totalHours);
  game.buildingLife.findOwners();
  for (let frame = 0; frame < 600; frame++) {
    Object.assign(player.pos, [fromX + ((toX - fromX) * frame) / 600, 47, z]);
    renderer.setCamera(player.eye(), 0, 0, 1);
    sim.step(dt / 30);
    ents.begin();
    street.begin(dt);
    drawn = [];
    // The workers' meshes arrive between frames.
    setTimeout(showTown);
    await new Promise((resolve) => setTimeout(resolve));
    street.end(ents);
    game.figures.update(dt);
  }
  return drawn.length;
}
