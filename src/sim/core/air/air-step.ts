// One tick of the air: sources put something in, the wind carries it, rain and plants take it out,
// and the world's background follows. It touches every cell some twenty times, and builds nothing for any of them.

import type { SimContext } from "../context";
import { updateBackgroundAir } from "./background";
import { reactAir } from "./chemistry";
import { formCloudAndRain } from "./clouds";
import { emitSources } from "./sources";
import { transportAir } from "./transport";

export function airStep(ctx: SimContext, dt: number): void {
  emitSources(ctx, dt);
  transportAir(ctx, dt);
  formCloudAndRain(ctx, dt);
  reactAir(ctx, dt);
  updateBackgroundAir(ctx, dt);
}
