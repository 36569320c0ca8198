// The living things in the real page at the high preset: wildlife, ambience, lake life and flora together.
import { openGamePage } from "../game-page";
import { type Figure, median } from "./figures";

const places = { "at the lake": [566, 672], "in the forest": [420, 880] };

export async function measure(): Promise<Figure[]> {
  const game = await openGamePage();
  try {
    await game.page.addInitScript(() => localStorage.setItem("quenmarl-v001-settings", '{"preset":"high"}'));
    await game.open("seed=1&autostart&frames=0");
    await game.reach("farmer");
    const figures: Figure[] = [];
    for (const [place, point] of Object.entries(places)) {
      const { frames, scans } = await game.page.evaluate(timeFrames, point);
      figures.push({ name: `${place}, a frame`, value: median(frames), unit: "ms", budget: 0.8 });
      for (const { name, times } of scans) {
        figures.push({ name: `  with ${name}`, value: median(times), unit: "ms", budget: 2 });
      }
    }
    return figures;
  } finally {
    await game.close();
  }
}

/** Runs in the page, at noon in summer: the mean frame of each second of a minute, then frames in which a scan is due. */
function timeFrames([x, z]: number[]) {
  const game = window.__game;
  const { sim, ents, flora, wildlife, ambience, lakelife } = game;
  sim.step(Math.max(0, 8 * 24 + 12 - sim.time.totalHours));
  game.player.spawnAt(x, z);
  const living = [wildlife, ambience, lakelife];
  const meanFrame = (count: number) => {
    const start = performance.now();
    for (let frame = 0; frame < count; frame++) {
      game.realT += 1 / 60;
      ents.begin();
      for (const object of living) object.update(1 / 60);
      flora.update();
      for (const object of living) object.draw(ents);
    }
    return (performance.now() - start) / count;
  };
  const whenDue = (name: string, owner: object, countdown: string) => ({
    name,
    times: Array.from({ length: 21 }, () => {
      Object.assign(owner, { [countdown]: 0 });
      return meanFrame(1);
    }),
  });
  meanFrame(1800);
  const frames = Array.from({ length: 60 }, () => meanFrame(60));
  const scans = [
    whenDue("the habitat survey", wildlife, "surveyT"),
    whenDue("a spawn tick", wildlife, "spawnT"),
    whenDue("the ambience's scan", ambience, "scanT"),
    whenDue("the survey of the waters", lakelife, "surveyT"),
    whenDue("the lamp scan", lakelife, "lampT"),
    whenDue("the rise scan", lakelife, "riseT"),
  ];
  return { frames, scans };
}
