// One tick of the air: sources put something in, the wind carries it, rain and plants take it out,
// and the world's background follows. It passes over the grid some twenty times, and builds no list or record.
//
// Everybody breathes this one air, so a chimney must be felt downwind, hours later, and by whoever lives there. Of each
// gas and of all smoke the grids hold only what the valley adds to the world's background: clean air is 0, and a wood
// at noon holds less CO2 than that.
//
//      stacks, cars, fires ──►  64 x 64 cells  ──► rain, plants, the lake and the sky
//                              + the background ──► lungs, crops, the price of a home, votes
//
// Pushing each cell's smoke along the wind would leave holes where winds part, and a gust of more than a cell a tick
// would need smaller steps. So each cell looks back instead, to the point that its new air comes from:
//
//      a ──────── b
//      │   ×      │      × lies anywhere between four cells: the cell less the way that the wind has blown.
//      │     \    │      The new air is theirs, each by how near it lies. No wind is too strong for this,
//      c ──────\─ d      and no smoke can fall below 0.
//                \
//                 cell
//
// Rain divides the smoke by a growing number and subtracts nothing, for the same reason: a storm may take nearly all of
// the smoke in a cell, but not more than there is.

import type { SimContext } from "../../kernel/context";
import { readAirTick } from "./air-tick";
import { updateBackgroundAir } from "./background";
import { reactAir } from "./chemistry";
import { formCloudAndRain } from "./clouds";
import { emitSources } from "./sources";
import { transportAir } from "./transport";

export function airStep(ctx: SimContext, dt: number): void {
  emitSources(ctx, dt);
  const tick = readAirTick(ctx, dt);
  transportAir(ctx, tick);
  formCloudAndRain(ctx, tick);
  reactAir(ctx, tick);
  updateBackgroundAir(ctx, dt);
}
