// The figures who are no citizens: the owners who stand in their shops, and the two industrialists. Each keeps its id
// and its look for as long as the valley lasts.

import type { PlanSegment, Villain } from "../../api/civic";
import type { SimApi } from "../../api/sim";
import type { TownPerson } from "../../api/town";
import { ownValue } from "../../core/json";
import { hasTrait } from "../../core/valley/business-traits";
import type { CrowdGame, CrowdState } from "./crowd-state";
import { placeUse } from "./spots/place-uses";

const firstOwnerId = 70_000;
const noTrip = { route: null, routeStart: 0, routeEnd: 0, vehicle: "walk" } as const;

export function ownerProxies({ game, oprox }: CrowdState): TownPerson[] {
  return game.buildingLife.owners.map(({ firmId, name }) => {
    let figure = oprox.get(firmId);
    if (figure?.name !== name) {
      figure = makeOwner(game, figure?.id ?? firstOwnerId + oprox.size, firmId, name);
      oprox.set(firmId, figure);
    }
    figure.mood = ownValue(game.sim.firms, firmId)?.status === "struggling" ? 0.3 : 0.6;
    return figure;
  });
}

/** Brings `vprox` up to the hour. */
export function villainProxies(crowd: CrowdState): void {
  const { game, vprox } = crowd;
  for (const villain of game.sim.villains.list) {
    const known = vprox.get(villain.id);
    const seg = villain.gone ? null : segmentOf(crowd, villain, known?.seg);
    if (!seg) {
      vprox.delete(villain.id);
      continue;
    }
    const { id, name, age, look, key, homeId, workId, mood } = villain;
    if (known?.seg === seg) known.mood = mood;
    else vprox.set(id, { id, name, age, look, villain: key, homeId, workId, mood, seg, ...whereabouts(seg) });
  }
}

/**
 * Whoever is held up on one stretch of the plan finishes it, though midnight may have brought another plan, and still does
 * the next: nobody's car drives off without them.
 */
function segmentOf({ game, walk, frame }: CrowdState, villain: Villain, last?: PlanSegment): PlanSegment | null {
  const due = game.sim.villains.planSegmentAt(villain, frame.time.totalHours);
  if (!last || last === due || frame.fast) return due;
  const trip = walk.get(villain.id)?.trip;
  if (trip && !trip.arrived) return last;
  const done = villain.plan.indexOf(last);
  return done < 0 ? due : villain.plan[done + 1];
}

function whereabouts(seg: PlanSegment): Pick<TownPerson, "state" | "locationId" | "activity" | keyof typeof noTrip> {
  if (seg.k === "stay") {
    const state = seg.act === "home" || seg.act === "work" ? seg.act : "leisure";
    return { state, locationId: seg.at, activity: seg.act, ...noTrip };
  }
  const vehicle = seg.k === "car" ? "car" : "walk";
  return {
    state: "commuting",
    locationId: "",
    activity: seg.k,
    route: seg.r,
    routeStart: seg.t0,
    routeEnd: seg.t1,
    vehicle,
  };
}

function makeOwner(game: CrowdGame, id: number, firmId: string, name: string): TownPerson {
  const age = 50;
  // biome-ignore format: table
  return {
    id, name, age, ownerFirm: firmId, lookObj: game.figures.lookForName(name, age), mood: 0.6,
    state: "work", locationId: firmId, workId: firmId, homeId: null, activity: null, ...noTrip,
    greet: () => ({ text: welcome(game.sim, firmId) }),
  };
}

function welcome(sim: SimApi, firmId: string): string {
  const { hour } = sim.time;
  const hello = hour < 12 ? "Morning!" : hour < 17 ? "Afternoon!" : "Evening!";
  const offer = hasTrait(placeUse(sim, firmId), "tables")
    ? "Sit anywhere you like, I'll be right with you."
    : "Holler if you need a hand finding anything.";
  const lines = [`${hello} Come on in.`, "Welcome in!", offer, `${hello} Good to see you.`];
  return lines[Math.floor(Math.random() * lines.length)];
}
