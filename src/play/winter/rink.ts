// The town's skating rink: swept ice by the shore, ringed with lights, with a fire barrel in its entrance.
// It is there while the town lake is frozen, and open unless there is a storm. Nothing of it is saved.

import type { EntitiesApi } from "../../api/entities";
import type { RinkProps } from "../../api/fishing";
import type { Emitter } from "../../api/weather";
import { blockIds } from "../../core/blocks/registry";
import { rinkLightsOn } from "../../core/fish/winter-layout";
import type { Ellipse, Point } from "../../core/geometry";
import { ellipseRadius, forEachColumn } from "../../core/geometry";
import { span, twoPi } from "../../core/math";
import type { LinearColour } from "../../core/model-mesh";
import type { MutableVec3, Vec3 } from "../../core/vec";
import { buildRinkLights } from "../../models/props/seasonal/rink";
import { buildRinkSnowBank } from "../../models/props/seasonal/snow";
import { boxAround, liftOntoIce, melt } from "./ice";
import { lyingSnowCm, type WinterState } from "./winter-state";

export interface RinkFurniture extends RinkProps {
  /** The angle of the entrance, from +x toward +z. */
  gapA: number;
  benches: readonly Point[];
}

const { air, ice, water, lily_pad: lilyPad } = blockIds;
const lightsOn: LinearColour = [1.25, 1.2, 1.1];
const lightsOff: LinearColour = [0.3, 0.3, 0.3];
const barrelGlow: LinearColour = [1.2, 1.05, 0.9];
const flameTint: MutableVec3 = [1, 1, 0.9];

export function furnishRink({ cx, cz, rx, rz }: Ellipse): RinkFurniture {
  const gapA = -Math.PI / 2;
  const posts = span(0, 8).map((post): Vec3 => {
    const angle = gapA + 0.42 + (post / 8) * (twoPi - 0.84);
    return [Math.cos(angle) * (rx + 1.4), 0, Math.sin(angle) * (rz + 1.4)];
  });
  return {
    gapA,
    posts,
    pairs: span(0, 7).map((post) => [post, post + 1]),
    barrel: [cx + 0.4, cz - rz - 1.7],
    benches: [
      [cx - 2.3, cz - rz - 2.1],
      [cx + 3.1, cz - rz - 2],
    ],
  };
}

/** After the lake's own ice, whose gaps it fills. */
export function followLake(winter: WinterState): void {
  const { sim, renderer } = winter.game;
  const { cx, cz, rx, rz } = winter.rink;
  const frozen = sim.fishery.ice;
  if (frozen && !winter.rinkFill) freezeRink(winter);
  if (!frozen && winter.rinkFill) thawRink(winter, winter.rinkFill);
  winter.rinkOn = frozen && sim.weather.condition !== "storm";
  renderer.rink = frozen ? [cx, cz, rx, rz] : [0, 0, 0, 0];
}

export function onRink({ rinkOn, rink }: WinterState, x: number, z: number): boolean {
  return rinkOn && ellipseRadius(rink, x, z, 0.5) < 1;
}

export function drawRink(winter: WinterState, props: RinkFurniture, ents: EntitiesApi): void {
  const { cx, cz, rx, rz } = winter.rink;
  if (!winter.rinkFill || !winter.playerWithin(180, cx, cz)) return;
  const { time, weather } = winter.game.sim;
  const y = winter.rink.y + 1;
  if (!ents.models.has("rink_lights")) ents.ensure("rink_lights", () => buildRinkLights(props.posts, props.pairs));
  ents.add("rink_lights", cx, y, cz, 0, 0, 0, 1, rinkLightsOn(time.hour) ? lightsOn : lightsOff);
  for (const post of props.posts) ents.add("rink_post", cx + post[0], y, cz + post[2], 0);
  if (weather.snowCm > lyingSnowCm) {
    if (!ents.models.has("rink_bank"))
      ents.ensure("rink_bank", () => buildRinkSnowBank(rx + 0.3, rz + 0.3, props.gapA));
    ents.add("rink_bank", cx, y, cz, 0);
  }
  if (winter.rinkOn) drawBarrel(ents, props.barrel[0], y, props.barrel[1], winter.t);
  for (const bench of props.benches) ents.add("bench", bench[0], y, bench[1], 0);
}

export function barrelSmoke({ rinkOn, rink }: WinterState, { barrel: [x, z] }: RinkProps): Emitter[] {
  return rinkOn ? [{ id: "rink_barrel", kind: "home", intensity: 0.55, x: x - 0.5, y: rink.y + 2.2, z: z - 0.5 }] : [];
}

function drawBarrel(ents: EntitiesApi, x: number, y: number, z: number, t: number): void {
  const flicker = 0.86 + 0.14 * Math.sin(9.3 * t) * Math.sin(5.1 * t + 1);
  flameTint[0] = 1.3 * flicker;
  flameTint[1] = 1.1 * flicker;
  ents.add("burn_barrel", x, y, z, 0.3, 0, 0, 1, barrelGlow);
  ents.add("barrel_fire", x, y + 0.78, z, 0.7 * t, 0, 0, flicker, flameTint);
}

function freezeRink(winter: WinterState): void {
  const { rink, game } = winter;
  const { world } = game;
  const fill: Point[] = [];
  const { y } = rink;
  forEachColumn(boxAround(rink, 4), (x, z) => {
    if (ellipseRadius(rink, x + 0.5, z + 0.5, 3.5) >= 1) return;
    if (world.get(x, y, z) === water && !world.solidAt(x, y + 1, z)) {
      world.setOwnBlock(x, y, z, ice);
      fill.push([x, z]);
    }
    if (world.get(x, y, z) === ice && world.get(x, y + 1, z) === lilyPad) {
      world.setOwnBlock(x, y + 1, z, air);
      winter.rinkPads.push([x, z]);
    }
  });
  winter.rinkFill = fill;
  liftOntoIce(game);
}

function thawRink(winter: WinterState, fill: readonly Point[]): void {
  const { world } = winter.game;
  const { y } = winter.rink;
  for (const [x, z] of fill) melt(world, x, y, z);
  for (const [x, z] of winter.rinkPads) {
    if (world.get(x, y, z) === water && world.get(x, y + 1, z) === air) world.setOwnBlock(x, y + 1, z, lilyPad);
  }
  winter.rinkFill = null;
  winter.rinkPads = [];
}
