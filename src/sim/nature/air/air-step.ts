// One tick of the air: sources put something in, the wind carries it, rain and plants take it out,
// and the world's background follows. It passes over the grid some twenty times, and builds no list or record.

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
