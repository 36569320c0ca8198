// Where yards are asked for: by a lot that has just been built and furnished, and by the generator for the fixed homes.
// A yard is an ornament, so one that fails is reported and its home stands without it.

import type { World } from "../../core/world/world";
import type { WorldWriter } from "../../core/world/writer";
import { type BuildingSite, floorOf } from "../parts/outline";
import { buildHomeYard } from "./home-yard";
import { type HomeSite, lotKey } from "./porch-frame";
import { buildTownhouseYard, buildTrailerYard } from "./small-yards";
import type { YardPlan } from "./yard-plan";

/** Builds and stores the yard of a lot whose ground floor is at `y`. Null for a use without yards, or on failure. */
export function buildYard(world: World, writer: WorldWriter, lot: HomeSite, use: string, y: number): YardPlan | null {
  return reportingFailure(lot, () => {
    if (use === "home") return buildHomeYard(world, writer, lot, y, { live: true });
    if (use === "trailer") return buildTrailerYard(world, writer, lot, y);
    return use === "townhouse" ? buildTownhouseYard(world, writer, lot, y) : null;
  });
}

/** Gives each house among the fixed buildings its yard. */
export function generationYards(world: World, buildings: readonly BuildingSite[]): void {
  for (const building of buildings) {
    if (building.type !== "home") continue;
    reportingFailure(building, () => buildHomeYard(world, world, building, floorOf(building)));
  }
}

function reportingFailure(home: HomeSite, build: () => YardPlan | null): YardPlan | null {
  try {
    return build();
  } catch (error) {
    console.warn("yard", lotKey(home), error);
    return null;
  }
}
