// The industrialists move in, and what their saved record must look like.

import type { PlanDrive, PlanStay, Villain, VillainState } from "../../../api/civic";
import type { LotState } from "../../../api/growth";
import { isRecord } from "../../../core/json";
import { lastWord } from "../../../core/text";
import { setOpenAreas } from "../../../core/valley/roads";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import type { Check } from "../../kernel/saved-shape";
import { aFlag, aNumber, aRecord, aText, listOf, mapOf, maybe, oneOf, recordOf } from "../../kernel/saved-shape";
import type { SimState } from "../../kernel/state";
import type { VillainDef } from "./villain-table";
import { firstVillainId, villainCast, villainsByKey } from "./villain-table";

/**
 * Settles the industrialists in the valley and describes the saved form of their record. Each
 * takes over a house lot and its road group, and only then are the open areas set from the road
 * list, which has to hold the new groups by that time. A save without any villains goes through
 * the same set-up, and the checks below spell out what a stored record must contain.
 */
export function initVillains(ctx: SimContext): void {
  for (const def of villainCast) takeEstate(ctx.S, def);
  setOpenAreas(ctx.S.growth.roads);
  ctx.S.villains = { list: villainCast.map(newVillain), proof: null, exposedDay: 0, bribe: null, oped: {}, bought: 0 };
}

function takeEstate({ growth, econ }: SimState, { key, name, home, house, road, estate }: VillainDef): void {
  // biome-ignore format: table
  const lot: Partial<LotState> = {
    status: "built", use: "mansion", name: house, builder: "owner", owner: name, progress: 1, since: 0,
  };
  // The lot must already exist, as Object.assign throws on undefined. Fields not named above keep
  // their values.
  Object.assign(growth.lots[home], lot);
  // The house counts as sold from the start. This econ entry is also what villainLeaves looks up
  // to put it on the market; without one, no sale is listed.
  if (!growth.roads.includes(road)) growth.roads.push(road);
  // biome-ignore format: table
  econ[home] = {
    status: "sold", cost: estate[1], price: 0, listedDay: 0, buyer: lastWord(name), villain: key, soldPrice: 0,
  };
}

/**
 * Ids follow the order of villainCast: Halvorsen is 90001, Vance 90002. Reordering the cast would
 * no longer match the ids in existing saves. The look is copied, so that changing it on the
 * villain leaves the table's own object alone.
 */
function newVillain({ key, name, age, look, home, firm }: VillainDef, index: number): Villain {
  // biome-ignore format: table
  return {
    id: firstVillainId + index, key, villain: key, name, age, look: { ...look }, homeId: home, workId: firm,
    place: home, carAt: home, car0: home, plan: [], relation: 0.3, mood: 0.62, gone: false, goneDay: null, met: false,
  };
}

/**
 * The places a plan, a home, a workplace or a parked car may name. A new destination has to be
 * added here as well.
 */
const aPlace = oneOf([...villainCast.flatMap(({ home, firm }) => [home, firm]), "townhall", "restaurant"]);
const aStay = recordOf<PlanStay>({ at: aPlace, act: aText }, "t0", "t1");
// biome-ignore format: table
const aMove = recordOf<PlanDrive>(
  { k: oneOf(["walk", "run", "car"]), r: listOf(listOf(aNumber)), to: aPlace, a: maybe(aPlace), b: maybe(aPlace) },
  "t0", "t1", "len",
);
/**
 * Whatever is not a stay is held to the shape of a move, even a value that is no record. Walks and
 * runs have no a or b, hence the maybe on both.
 */
const aSegment: Check = (value, path) => (isRecord(value) && value.k === "stay" ? aStay : aMove)(value, path);

// biome-ignore format: table
const aVillain = recordOf<Villain>(
  {
    key: oneOf(Object.keys(villainsByKey)), name: aText, look: aRecord, homeId: aPlace, workId: aPlace, carAt: aPlace,
    car0: aPlace, plan: listOf(aSegment), gone: aFlag,
  },
  "id", "age", "relation", "mood",
);

export const savedVillains: SavedModule = {
  migrate(ctx) {
    if (ctx.S.villains === undefined) initVillains(ctx);
  },
  shape: {
    villains: recordOf<VillainState>(
      {
        list: listOf(aVillain),
        proof: maybe(recordOf({}, "day", "w")),
        bribe: maybe(recordOf({}, "num")),
        oped: mapOf(aNumber),
      },
      "exposedDay",
      "bought",
    ),
  },
};
