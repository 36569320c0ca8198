// Finding an industrialist, and reading where one is.

import type { CarWhereabouts, PlanSegment, PlanStay, StayActivity, Villain, VillainKey } from "../../../api/civic";
import type { Bill } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { firstVillainId, villainCast, villainsByKey } from "./villain-table";

export function isVillainId(id: unknown): boolean {
  return villainCast.some((_, index) => id === firstVillainId + index);
}

/** Also one who has left. */
export function villainById(state: SimState, id: number): Villain | undefined {
  return state.villains.list.find((villain) => villain.id === id);
}

export function activeVillain(state: SimState, key: VillainKey): Villain | undefined {
  return activeVillains(state).find((villain) => villain.key === key);
}

/** Those still in the valley. They are the last to arrive in a new town, and a bill may be tabled before that. */
export function activeVillains({ villains }: Partial<SimState>): Villain[] {
  return villains?.list.filter((villain) => !villain.gone) ?? [];
}

export function villainAtWork(state: SimState, firmId: string): Villain | undefined {
  return activeVillains(state).find((villain) => villain.workId === firmId);
}

export function firmHeadName(state: SimState, firmId: "powerplant" | "datacenter"): string {
  return state.firms[firmId].ceo || villainsByKey[firmId === "powerplant" ? "halvorsen" : "vance"].name;
}

/** 1 for a bill that the industrialist wants, -1 for one to be stopped, else 0. */
export function villainStance(key: VillainKey, bill: Bill): number {
  return ownValue(villainsByKey[key].stances, bill.id) ?? 0;
}

export function villainCares(key: VillainKey, bill: Bill): boolean {
  return villainStance(key, bill) !== 0;
}

/** Null before the plan starts; after its end, its last segment. */
export function planSegmentAt({ plan }: Villain, totalHours: number): PlanSegment | null {
  if (plan.length === 0 || totalHours < plan[0].t0) return null;
  for (const segment of plan) if (totalHours < segment.t1) return segment;
  return plan[plan.length - 1];
}

export function planStayAt(villain: Villain, totalHours: number): PlanStay | null {
  const segment = planSegmentAt(villain, totalHours);
  return segment?.k === "stay" ? segment : null;
}

export function villainCarAt({ plan, car0 }: Villain, totalHours: number): CarWhereabouts {
  let place = car0;
  for (const segment of plan) {
    if (segment.k !== "car" || totalHours < segment.t0) continue;
    if (totalHours < segment.t1) return { seg: segment };
    place = segment.b;
  }
  return { place };
}

export function villainActivity(ctx: SimContext, villain: Villain): StayActivity | "walk" | "car" | "run" {
  const segment = planSegmentAt(villain, ctx.S.t);
  if (!segment) return "home";
  return segment.k === "stay" ? segment.act : segment.k;
}
