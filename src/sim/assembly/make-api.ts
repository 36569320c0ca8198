// The town's face to the game: its clock and the player's reports, joined with the face of each folder.

import type { SimApi, SimCore, TerrainInfo } from "../../api/sim";
import { makeEconomyApi } from "../economy/economy-api";
import { makeLocalEconomyApi } from "../economy/events/local-economy-api";
import { makeGrowthApi } from "../economy/growth/growth-api";
import { makeOwnershipApi } from "../economy/ownership/ownership-api";
import { makeTradeApi } from "../economy/trade-api";
import { reportFarm } from "../farm/farm-report";
import { reportEvent } from "../farm/player-events";
import type { SimClock } from "../kernel/clock";
import type { SimContext } from "../kernel/context";
import type { SimEventBus } from "../kernel/events";
import type { SimGeography } from "../kernel/geography";
import { joinApis } from "../kernel/join-apis";
import type { SimState } from "../kernel/state";
import { makeFisheryApi } from "../nature/fishery/fishery-api";
import { makeNatureApi } from "../nature/nature-api";
import { logTreesOf } from "../nature/trees/census-state";
import { makeFamilyApi } from "../people/family/family-api";
import { makePeopleApi } from "../people/people-api";
import { makeNewsApi } from "../politics/news/news-api";
import { makePoliticsApi } from "../politics/politics-api";
import { makeTalkApi } from "../talk/talk-api";
import { makeWildApi } from "../wild/wild-api";
import { makeCoastApi } from "./coast-api";
import { cachedCalendar } from "./make-context";
import { rehearseDays } from "./rehearsal";
import { serializeTown } from "./restore";
import { TownText } from "./town-text";

/** The town with its insides open, for tests, tools and the console. The game holds it as a `SimApi`. */
export interface Sim extends SimApi {
  /**
   * Hands out the live state, not a copy: whatever is changed through it changes the town.
   */
  _state(): SimState;
  readonly _debug: { S: SimState; ctx: SimContext; G: SimGeography };
}

/**
 * Every part is built on the same `ctx`, so a change made through one folder's face is seen by the
 * others. The last part adds the open insides, which are the same objects the context holds.
 */
export function makeApi(ctx: SimContext, clock: SimClock, events: SimEventBus, terrain?: TerrainInfo | null): Sim {
  return joinApis(
    makeNewsApi(ctx),
    makeWildApi(ctx),
    makeEconomyApi(ctx),
    makeCoreApi(ctx, clock, events, terrain),
    makeNatureApi(ctx, terrain),
    makeGrowthApi(ctx),
    makeLocalEconomyApi(ctx),
    makeTradeApi(ctx),
    makeOwnershipApi(ctx),
    makeCoastApi(ctx),
    makeFisheryApi(ctx),
    makePeopleApi(ctx),
    makeFamilyApi(ctx),
    makeTalkApi(ctx),
    makePoliticsApi(ctx),
    {
      _state: () => ctx.S,
      _debug: { S: ctx.S, ctx, G: ctx.G },
    },
  );
}

function makeCoreApi(ctx: SimContext, clock: SimClock, events: SimEventBus, terrain?: TerrainInfo | null): SimCore {
  const { S: state, views } = ctx;
  const calendar = cachedCalendar();
  // `writeAhead` and `snapshot` share this one object, so the work done by the first is at hand
  // when the second is called.
  const text = new TownText(ctx);
  // biome-ignore format: table
  return {
    get seed() { return state.seed; },
    // Reads `state.t`, while `ctx.time` counts whole ticks. The two agree only when `t` stands
    // exactly on a tick.
    get time() { return calendar(state.t); },
    step: (hours, pause) => clock.step(hours, pause),
    skipTo: (hourOfDay) => clock.skipTo(hourOfDay),
    on: (event, listener) => events.on(event, listener),
    off: (event, listener) => events.off(event, listener),
    // The clock finishes its tick before the state is read, so that a save does not catch the town
    // with a tick half done.
    serialize() { clock.finishTick(); return serializeTown(ctx); },
    writeAhead: () => text.writeAhead(),
    // Finishes the tick for the same reason as `serialize`. `writeAhead` does not, so its text may
    // have been begun at an earlier moment than the snapshot's.
    snapshot() { clock.finishTick(); return text.snapshot(); },
    // The rehearsal supplies context, clock and events of its own. The callback adds the terrain
    // and builds a complete face for them, through this same `makeApi`.
    rehearse: () => rehearseDays(ctx, logTreesOf(terrain), (...copy) => makeApi(...copy, terrain)),

    // The live record, so the game can write to it directly, as the tests do with `money`.
    get player() { return state.player; },
    reportFarm: views.operation((report) => reportFarm(ctx, report)),
    report: views.operation((event) => reportEvent(ctx, event)),
    addEmission: ctx.addEmission,
  };
}
