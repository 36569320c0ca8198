// The lamps and fires that are not blocks: the rink's string lights and fire barrel, the lantern of the ice shanty,
// and the kitchen's stoves.

import type { PointLight } from "../../api/effects";
import type { Rink, RinkProps, WinterApi } from "../../api/fishing";
import type { KitchenApi } from "../../api/kitchen";
import { iceShantyLayout, rinkBulbHeight, rinkLightsOn } from "../../core/fish/winter-layout";
import { planeLength } from "../../core/geometry";
import { lerp } from "../../core/math";

export interface SourcesGame {
  /** In a town without a fishery no lake freezes. */
  readonly sim: { readonly time: { hour: number }; readonly fishery?: { ice: boolean } | null };
  readonly winter: Pick<WinterApi, "rink" | "rinkOn" | "rinkFill" | "rinkProps" | "shanty" | "toWorld">;
  readonly kitchen: Pick<KitchenApi, "fires">;
}

const levels = { bulb: 150, barrel: 235, lantern: 135 };
const bulbSpacing = 2.2;

export function pointSources(game: SourcesGame, glowOn: boolean): { lamps: PointLight[]; fires: PointLight[] } {
  const { sim, winter } = game;
  const { rink, shanty } = winter;
  const lamps: PointLight[] = [];
  const fires: PointLight[] = [];

  if (rink && (winter.rinkOn || (winter.rinkFill && sim.fishery?.ice))) {
    const props = winter.rinkProps();
    if (rinkLightsOn(sim.time.hour)) lamps.push(...stringLights(rink, props));
    if (winter.rinkOn) fires.push([props.barrel[0], rink.y + 1 + 0.9, props.barrel[1], levels.barrel]);
  }
  if (shanty.placed && glowOn) {
    const { lantern } = iceShantyLayout;
    const [x, z] = winter.toWorld(lantern[0], lantern[2]);
    fires.push([x, shanty.y + lantern[1], z, levels.lantern]);
  }
  fires.push(...game.kitchen.fires());
  return { lamps, fires };
}

/** The bulbs of the strands that sag from post to post. */
function stringLights(rink: Rink, { posts, pairs }: RinkProps): PointLight[] {
  const bulbs: PointLight[] = [];
  for (const [first, second] of pairs) {
    const [x0, , z0] = posts[first];
    const [x1, , z1] = posts[second];
    const span = planeLength(x1 - x0, z1 - z0);
    const segments = Math.max(2, Math.round(span / bulbSpacing));
    for (let bulb = 1; bulb < segments; bulb++) {
      const along = bulb / segments;
      const y = rink.y + 1 + rinkBulbHeight(span, along);
      bulbs.push([rink.cx + lerp(x0, x1, along), y, rink.cz + lerp(z0, z1, along), levels.bulb]);
    }
  }
  return bulbs;
}
