// What the game reads of lots and homes, and what the player can do about the farm's hands.

import type { GrowthApi, GrowthView } from "../../../api/growth";
import { jsonCopy } from "../../../core/json";
import type { TownGrowth } from "../../common/growth-state";
import type { SimContext } from "../../kernel/context";
import { crew, farmhandsView, logHandWork } from "../farmhands/crew";
import { fireHand, hireHand, setHandRole } from "../farmhands/hiring";
import { homeInfo, purseOf } from "../homes/home-info";
import { buildingStatus } from "../lots/building-status";

export function makeGrowthApi(ctx: SimContext): GrowthApi {
  const { S: state, views } = ctx;
  // The growth record is looked up inside the callback, because initGrowth puts a new object in
  // its place and a reference taken here could go stale.
  const growth = views.keep(() => growthView(state.growth));
  const farmhands = views.keep(() => farmhandsView(state));
  // biome-ignore format: table
  return {
    // This hands out the live record and not a copy, so a caller who writes to a lot changes the
    // simulation itself.
    get lots() { return state.growth.lots; },
    // A new array for each read, so that a caller can sort or extend it without touching the
    // town's list.
    get roads() { return [...state.growth.roads]; },
    buildingStatus: (id) => buildingStatus(state, id),
    get growth() { return growth(); },
    get homes() { return state.homes; },
    get housing() { return state.housing; },
    homeInfo: (homeId) => homeInfo(state, homeId),
    purseOf: (citizen) => purseOf(state, citizen),

    get farmhands() { return farmhands(); },
    hireHand: views.operation((citizenId, role) => hireHand(ctx, citizenId, role)),
    fireHand: views.operation((citizenId) => fireHand(ctx, citizenId)),
    setHandRole: views.operation((citizenId, role) => setHandRole(ctx, citizenId, role)),
    crew: () => crew(state),
    logHandWork: views.operation((citizenId, units) => logHandWork(state, citizenId, units)),
  };
}

function growthView({ summary, roads, popHist, arrivals, departures }: TownGrowth): GrowthView {
  // A town without a summary yet spreads to nothing, and the view then holds just the four copied
  // lists. They are copied deeply because the daily steps go on changing the originals.
  return { ...summary, ...jsonCopy({ roads, popHistory: popHist, arrivals, departures }) };
}
