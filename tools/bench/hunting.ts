// The rifle, the people of the hunt and the big animals in the real page, where there are most of them.
import { openGamePage } from "../game-page";
import { type Figure, median } from "./figures";

const places = { "by the ski lift": [400, 230], "in the marsh": [700, 940], "at the beaver pond": [270, 750] };

export async function measure(): Promise<Figure[]> {
  const game = await openGamePage();
  try {
    await game.open("seed=1&autostart&frames=0");
    await game.reach("farmer");
    const figures: Figure[] = [];
    for (const [place, point] of Object.entries(places)) {
      const { frames, shots } = await game.page.evaluate(timeHunt, point);
      figures.push({ name: `${place}, a frame`, value: median(frames), unit: "ms", budget: 0.3 });
      figures.push({ name: "  a shot of the full range", value: median(shots), unit: "ms", budget: 2 });
    }
    return figures;
  } finally {
    await game.close();
  }
}

/** Runs in the page, at dawn in summer, with the rifle out: the mean frame of each of thirty seconds, then shots. */
function timeHunt([x, z]: number[]) {
  const { sim, ents, farm, player, wildlife, hunting } = window.__game;
  sim.step(Math.max(0, 8 * 24 + 7 - sim.time.totalHours));
  sim.lots.ski.status = "built";
  player.spawnAt(x, z);
  player.pitch = 0.6;
  farm.add("rifle", 1);
  farm.add("ammo", 30);
  hunting.drawn = true;
  for (let frame = 0; frame < 1800; frame++) wildlife.update(1 / 30);

  const { wild } = wildlife;
  const clock = wildlife.clock();
  const big = wildlife.list.filter((creature) => "amt" in creature && "dx" in creature);
  const timed = (count: number, work: () => void) => {
    const start = performance.now();
    for (let i = 0; i < count; i++) work();
    return (performance.now() - start) / count;
  };
  const frame = () => {
    ents.begin();
    wild.tick(1 / 60);
    for (const animal of big) wild.update(animal, 1 / 60, clock);
    hunting.update(1 / 60);
    for (const animal of big) wild.draw(ents, animal);
    wild.drawPrints(ents);
    wild.drawLift(ents);
    hunting.draw(ents, []);
    hunting.tip();
  };
  const shoot = () => {
    hunting.update(1.5);
    return timed(1, () => hunting.onMouse(0, true));
  };
  return { frames: Array.from({ length: 30 }, () => timed(60, frame)), shots: Array.from({ length: 21 }, shoot) };
}
