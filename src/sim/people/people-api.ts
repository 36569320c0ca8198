// What the game reads of the townspeople, their lives and their fair.

import type { SimFair } from "../../api/fair";
import type { SimPeople } from "../../api/people";
import type { SimTownLife } from "../../api/town-life";
import type { Point } from "../../core/geometry";
import { ownValue } from "../../core/json";
import { gossip } from "../common/buzz";
import { citizenById } from "../common/citizens-state";
import { cast } from "../common/names";
import type { SimContext } from "../kernel/context";
import type { SimState } from "../kernel/state";
import { greet } from "./chatter/greetings";
import { whoIs } from "./chatter/who-is";
import { caughtTrespassing, fineTrespasser, payGrocer } from "./citizens/kitchen-visits";
import { locationLabel, placeDoor } from "./citizens/places";
import { vignettes } from "./citizens/vignettes";
import { lifeActivity, lifeView } from "./days/life-view";
import { citizenPosition } from "./days/trips";
import { setAgeRate } from "./demography/life-events";
import { peopleView } from "./demography/people-view";
import { fairOp, fairView } from "./fair/entries";
import { weddingOn } from "./social/social-state";

export function makePeopleApi(ctx: SimContext): SimPeople & SimTownLife & SimFair {
  const { S: state, views } = ctx;
  const people = views.keep(() => peopleView(state));
  const fair = views.keep(() => fairView(ctx));
  // biome-ignore format: table
  return {
    get citizens() { return state.citizens; },
    lifeView,
    lifeActivity,
    vignettes: (count) => vignettes(ctx, count),
    cast,
    locationLabel: (placeId) => locationLabel(ctx, placeId),
    placeDoor: (placeId) => placeDoor(placeId, state),
    weddingOn: (day) => weddingOn(state, day),
    posOf: (id) => positionOf(state, id),

    get people() { return people(); },
    setAgeRate: views.operation((rate) => setAgeRate(state, rate)),
    greet: (citizenId) => greet(ctx, citizenId),
    gossip: views.operation((kind, details) => gossip(ctx, kind, details)),
    caughtTrespassing: views.operation((catcherId, otherIds) => caughtTrespassing(state, catcherId, otherIds)),
    fineTrespasser: views.operation((dollars) => fineTrespasser(state, dollars)),
    payGrocer: views.operation((citizenId, firmId, dollars) => payGrocer(state, citizenId, firmId, dollars)),
    whoIs: (id, female) => whoIs(ctx, id, female),

    get fair() { return fair(); },
    fairOp: views.operation((op, specimen) => fairOp(ctx, op, specimen)),
  };
}

function positionOf(state: SimState, id: number | string): Point | null {
  if (typeof id === "string") {
    const firm = ownValue(state.firms, id);
    return firm ? [firm.door[0], firm.door[1]] : null;
  }
  const citizen = citizenById(state, id);
  return citizen ? citizenPosition(citizen, state.t) : null;
}
