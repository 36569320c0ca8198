// Midnight for the player's family. It follows the romance's close, which may just have seen the partner out.

import type { FamilyWedding } from "../../../api/family";
import { livesWithPlayer } from "../../../core/people/at-home";
import { citizenById, isPresent } from "../../common/citizens-state";
import { playerPartner } from "../../common/lookups";
import { changeWarmth } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { addLog } from "../citizens/life-log";
import { locationLabel } from "../citizens/places";
import { funeralPlace } from "../demography/people-state";
import { payFirm } from "../regulars/household-bills";
import { deliverBaby, presentKids } from "./children";

/** Dollars a day for each child at home. */
const groceriesPerKid = 6;

export function closeFamilyDay(ctx: SimContext): void {
  const { family } = ctx.S;
  const { day } = ctx.time();
  if (family.wedding && !family.wedding.done && family.wedding.day < day) jilt(ctx, family.wedding);
  clearStaleTies(ctx.S);
  if (family.baby && family.baby.due <= day) {
    const parent = citizenById(ctx.S, family.baby.cid);
    family.baby = null;
    if (parent) deliverBaby(ctx, parent);
  }
  buyGroceries(ctx.S);
}

/** At the end of midnight: whoever of the family died or left in it is not missed in silence. */
export function tellOfLostFamily(ctx: SimContext): void {
  const { family, regulars } = ctx.S;
  for (const cid of [...family.kids, regulars.partner]) {
    const lost = citizenById(ctx.S, cid);
    if (!lost || isPresent(lost) || lost.movedDay !== ctx.time().day) continue;
    const { name, deceased, leftBecause: why = "to see the world" } = lost;
    ctx.emit(
      "family",
      deceased
        ? { kind: "died", cid: lost.id, name, funeral: funeralOf(ctx, lost.id) }
        : { kind: "left", cid: lost.id, name, why },
    );
  }
}

/** Null when it is held out of town. */
function funeralOf(ctx: SimContext, cid: number): { day: number; place: string } | null {
  const { people } = ctx.S;
  const funeral = people.funeral.pending.find((each) => each.cid === cid);
  const place = funeral && funeralPlace(people, funeral);
  return place ? { day: funeral.due, place: locationLabel(ctx, place) } : null;
}

/** Nobody is jilted who died or left before the day. */
function jilt(ctx: SimContext, { cid }: FamilyWedding): void {
  const betrothed = citizenById(ctx.S, cid);
  ctx.S.family.wedding = ctx.S.family.engaged = null;
  if (!betrothed || !isPresent(betrothed)) return;
  changeWarmth(betrothed, -0.2, -0.2);
  addLog(ctx, betrothed, "waited at the altar for the farmer", 3);
  ctx.emit("family", { kind: "jilted", cid, name: betrothed.name });
}

/** An engagement or a marriage lasts only while the two live together. */
function clearStaleTies(state: SimState): void {
  const { family } = state;
  const partnerId = playerPartner(state)?.id;
  if (family.engaged !== null && family.engaged !== partnerId) family.engaged = family.wedding = null;
  if (family.married !== null && family.married !== partnerId) family.married = family.baby = null;
}

function buyGroceries(state: SimState): void {
  const atHome = presentKids(state).filter((kid) => livesWithPlayer(kid) && kid.age < 18);
  state.family.kidsCost = atHome.length * groceriesPerKid;
  if (atHome.length > 0) payFirm(state, "supermarket", "family groceries", state.family.kidsCost);
}
