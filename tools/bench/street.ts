// The street in the town's centre at its busiest, and what a new route and a dug block cost it.
import type { Path, Point } from "../../src/core/geometry";
import { span } from "../../src/core/math";
import { makeRng } from "../../src/core/rng";
import { coalMine } from "../../src/core/valley/layout";
import { roadNodePoint } from "../../src/core/valley/roads";
import { roadRoute } from "../../src/core/valley/routing";
import { World } from "../../src/core/world/world";
import { createTestStreet } from "../../src/town/street/test-street";
import { generateWorld } from "../../src/worldgen/generate";
import { type Figure, median, timed } from "./figures";

export function measure(): Figure[] {
  const world = new World();
  generateWorld(world, 1);
  const centre = roadNodePoint("t_c_main");
  const { street } = createTestStreet(world, centre);
  const longest = [
    roadRoute(...coalMine.gate, ...roadNodePoint("ind_s")),
    roadRoute(...roadNodePoint("west_exit"), ...roadNodePoint("harbor")),
  ];
  const anew = (work: (route: Path) => unknown) =>
    Math.max(...longest.map((route) => median(span(1, 99).map(() => timed(() => work([...route]))))));
  const edits = span(1, 99).map(() => {
    world.editRev++;
    return timed(() => street.build());
  });
  return [
    { name: "20 vehicles and 60 walkers, a frame", value: busyFrame(world, centre), unit: "ms", budget: 0.4 },
    { name: "the longest lane", value: anew((route) => street.lane(route, 1.3)), unit: "ms", budget: 0.5 },
    { name: "the longest foot path", value: anew((route) => street.footPath(route)), unit: "ms", budget: 0.5 },
    { name: "an edit", value: median(edits), unit: "ms", budget: 0.2 },
  ];
}

function busyFrame(world: World, centre: Point): number {
  const { game, street, ents, frame } = createTestStreet(world, centre);
  const rng = makeRng(1);
  const door = (): Point => [centre[0] + 110 * (rng() - 0.5), centre[1] + 110 * (rng() - 0.5)];
  const route = () => roadRoute(...door(), ...door());
  const cars = span(1, 20).map((id) => ({
    id: `c${id}`,
    route: route(),
    t0: -0.3,
    t1: 1.2,
    half: 2.2,
    ghost: true,
    draw() {},
  }));
  const walkers = span(1, 60).map((id) => ({ id, name: `w${id}`, route: route(), x: 0, y: 0, z: 0 }));
  game.peopleDrawn = walkers;
  const travel = () => {
    for (const car of cars) street.drive(ents, car);
    for (const walker of walkers) {
      const path = street.footPath(walker.route);
      const [x, z] = street.at(path, street.foot(walker.name, path, 20 + 40 * game.sim.time.totalHours, 2).s);
      [walker.x, walker.z] = street.nudge(walker.id, x, z);
      walker.y = street.yAt(walker.x, walker.z);
    }
  };
  return median(span(1, 1500).map(() => timed(() => frame(1 / 60, travel))));
}
